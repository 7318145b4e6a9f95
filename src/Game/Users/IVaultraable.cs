namespace Game.Users;

/// <summary>Something that takes part in the cloud save.</summary>
public interface IVaultraable
{
    /// <summary>Its name in every snapshot.</summary>
    string VaultraID { get; }

    int VaultraDataVersion { get; }

    /// <summary>Where the device keeps its data for the current user.</summary>
    string StorageDomain { get; }

    Dictionary<string, object> ToVaultra();

    /// <summary>A few values that describe the data, to choose between two copies by.</summary>
    Dictionary<string, object> VaultraSummary(string[] relevantEntries);

    /// <summary>Whether the player has changed anything since a snapshot was made of this data. What changes by itself does not count.</summary>
    bool HasChangedSince(Dictionary<string, object> data) => true;

    /// <summary>Whether taking over a snapshot's data would cost the player something that playing never takes away.</summary>
    bool WouldLoseBy(Dictionary<string, object> data) => false;

    /// <summary>Takes over a snapshot's data. The version is -1 when the snapshot names none.</summary>
    void FromVaultra(Dictionary<string, object> data, int version);
}
