namespace Game.Core;

/// <summary>Service implementations chosen in content.</summary>
[Fields]
public sealed class ServiceImplementationsContainer
{
    [Field] private List<EngineObject> services = [];

    /// <summary>Makes each the current one of its service, in order. What is no implementation is passed over.</summary>
    public void RegisterServices()
    {
        foreach (EngineObject service in services)
            if (service != null && service is IServiceImplementation implementation) implementation.SetSelfAsImplementation();
    }
}

/// <summary>Installs its services when called.</summary>
public sealed class ServicesRegistererAsset : DataAsset
{
    [Field] private ServiceImplementationsContainer services = new();

    public void RegisterServices() => services.RegisterServices();
}

/// <summary>Installs its services when called, or by itself on its first frame.</summary>
public sealed class ServicesRegistererBehaviour : Behaviour
{
    [Field] private bool registerOnStart;
    [Field] private ServiceImplementationsContainer services = new();

    public void RegisterServices() => services.RegisterServices();

    protected override void Begin()
    {
        if (registerOnStart) RegisterServices();
    }
}
