using Game.Core.Clocks;
using Game.Users;

namespace Game.Promotions.Wiring;

/// <summary>Keeps the offers' clock running and saves them. Every scene of the game has one.</summary>
public sealed class KRXPromoManager : Behaviour
{
    protected override void Initialize()
    {
        UserService.UserUpdated += SaveForNewUser;
        Life.AtEnd(() => UserService.UserUpdated -= SaveForNewUser);
    }

    protected override void Update()
    {
        if (PromoManager.Instance == null) return;
        if (TimeService.Instance.IsDeviceRight) PromoSystem.Instance.GoBackTo(PromoClock.Now);
        PromoManager.Instance.SetCurrentTimestamp(PromoClock.Now, force: true);
    }

    protected override void Paused(bool paused)
    {
        if (paused) PromoManager.Instance?.SaveAllData();
    }

    protected override void Teardown() => PromoManager.Instance?.SaveAllData();

    /// <summary>Each user has files of their own. What was bought must not be on offer again in the new ones.</summary>
    private void SaveForNewUser(IUser from, IUser to) => PromoManager.Instance?.SaveAllData();
}
