namespace Game.UI.Popups;

/// <summary>Tells that something went wrong that the player cannot mend.</summary>
public sealed class GenericErrorPopup : Popup;
