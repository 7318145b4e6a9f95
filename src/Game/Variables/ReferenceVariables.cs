namespace Game.Variables;

// These point at things of the running game and have no stored form.

public class TransformVariable : Variable<Transform>;
