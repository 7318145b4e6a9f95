namespace Game.Matches.Rules;

/// <summary>Chooses how the screen counts the balls.</summary>
public abstract class HUDRule : RuleBase
{
    [Field] private SceneObject potHUDTemplate;

    public SceneObject PotHUDTemplate => potHUDTemplate;
}
