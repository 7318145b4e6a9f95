namespace Game.App.Content;

/// <summary>Names the content that is downloaded as soon as there is a newer one.</summary>
public sealed class KVAddressablesContentToDownloadOnBackground : DataAsset
{
    [Field] private string[] keysOrLabels = [];

    public IReadOnlyCollection<string> KeysOrLabels => keysOrLabels;
}
