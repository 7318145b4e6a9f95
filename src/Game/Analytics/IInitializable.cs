namespace Game.Analytics;

/// <summary>An asset with work to do just before the first analytics session begins.</summary>
public interface IInitializable
{
    void Initialize();
}
