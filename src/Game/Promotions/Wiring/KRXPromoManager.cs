namespace Game.Promotions.Wiring;

/// <summary>Keeps the offers' clock running and saves them. Every scene of the game has one.</summary>
public sealed class KRXPromoManager : Behaviour
{
    protected override void Update() => PromoManager.Instance?.SetCurrentTimestamp(PromoClock.Now, force: true);

    protected override void Paused(bool paused)
    {
        if (paused) PromoManager.Instance?.SaveAllData();
    }

    protected override void Teardown() => PromoManager.Instance?.SaveAllData();
}
