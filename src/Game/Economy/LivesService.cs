namespace Game.Economy;

/// <summary>The lives that playing costs. Until there is a wallet, they never run out.</summary>
public static class LivesService
{
    public static bool HasInfiniteLivesModifier => true;

    /// <summary>Takes a life, and answers whether there was one.</summary>
    public static bool SubtractLife() => true;
}
