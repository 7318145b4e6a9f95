namespace Game.Core;

/// <summary>What an implementation of a provided service is told about its place.</summary>
public interface IServiceImplementation
{
    /// <summary>Makes this the current implementation of its service.</summary>
    void SetSelfAsImplementation();

    /// <summary>Called once this has become current. The very first one has no predecessor.</summary>
    void OnSetAsImplementation(object previousImplementation);

    /// <summary>Called once another has taken this one's place.</summary>
    void OnRemovedAsImplementation();
}
