using Engine.Input;
using Engine.Scenes;
using Game.App;
using Game.Promotions;
using Game.Promotions.Delegates;
using Game.States;
using Game.Variables.Commands;

namespace Game.DebugTools.Offers;

public sealed class OpenOfferSimulationCommand : Command
{
    [Field] private SceneLoaderTransition transition;

    public override void Execute()
    {
        if (StateIdentifiers.LoadingState.IsOpen) return;
        SceneLoader.Instance.Add(transition);
        SceneManager.Load(transition.NewScene.Name);
    }
}

/// <summary>
/// Puts the player's offers away for the simulation, whose months must not reach the saved game. The back key leads to the loading screen,
/// which brings them back.
/// </summary>
public sealed class OfferSandbox : Behaviour
{
    private sealed class Forgetful : PersistenceDelegate
    {
        public override bool Remembers => false;
    }

    protected override void Initialize()
    {
        PromoManager manager = PromoManager.Instance;
        manager.SaveAllDataAndCleanUp();
        manager.SetupPromoManager(dataAccess: manager.DataAccessDelegate, delivery: manager.DeliveryDelegate, persistence: new Forgetful());
        manager.InitializeAndLoadSystems();
    }

    protected override void Update()
    {
        if (Input.BackPressed) SceneManager.Load("Loading");
    }

    protected override void Teardown() => PromoSystem.Instance.CleanUp();
}
