/// <summary>
/// Holds one empty test that passes whenever the test project runs.
/// </summary>
public class Smoke { [Xunit.Fact] public void Runs() { } }
