using Game.Configuration;
using Game.Configuration.Tables;
using Game.Core.Encryption;
using Game.Localization;
using Game.UI.Texts;
using Game.Variables;
using Game.Variables.Labels;

namespace Game.Economy;

/// <summary>Shows how many uses of a product the player has.</summary>
public sealed class UIInventoryCounterVariableLogger : UIVariableLogger<WalletProductVariable, EncryptedLong>
{
    /// <summary>What is shown only while there is some left.</summary>
    [Field(Optional = true)] private SceneObject objectToDisableOnZeroInventory;
    /// <summary>What is shown in place of the number when nothing is left.</summary>
    [Field(Optional = true)] private SceneObject objectToEnableOnZeroInventory;

    protected override void OnChange(EncryptedLong holder)
    {
        long amount = variable.Value;
        if (objectToDisableOnZeroInventory != null) objectToDisableOnZeroInventory.SetActive(amount > 0);
        if (objectToEnableOnZeroInventory != null) objectToEnableOnZeroInventory.SetActive(amount == 0);
        label.Text = objectToEnableOnZeroInventory != null && amount == 0 ? "" : prefix + amount / PiecesPerUse + suffix;
    }

    private int PiecesPerUse =>
        ConfigurationService.Get<ProductUsageMultiplier>()?.GetValueOrDefault(variable.ProductId)?.UsageMultiplier ?? 1;
}

/// <summary>Shows what the next use of a helper costs, or that it is free.</summary>
public sealed class UIConsumableVariableLogger : UIVariableLogger<LongVariable, long>
{
    [Field(Optional = true)] private WalletProductVariable inventory;
    [Field] private LocalizedKey freeString = new();
    /// <summary>Whether thousands are written in short.</summary>
    [Field] private bool kiloFormat;

    protected override void Begin()
    {
        base.Begin();
        FollowInventory();
    }

    protected override void Activate()
    {
        base.Activate();
        FollowInventory();
    }

    protected override void Deactivate()
    {
        base.Deactivate();
        if (inventory != null) inventory.OnValueChanged -= OnInventoryChange;
    }

    protected override void OnChange(long price)
    {
        bool isFree = price == 0 || inventory != null && inventory.Value > 0;
        label.Text = isFree && freeString.Key != "" ? freeString.Localize() : prefix + (kiloFormat ? ((int)price).KiloFormat() : price) + suffix;
    }

    private void FollowInventory()
    {
        if (inventory == null) return;
        inventory.OnValueChanged -= OnInventoryChange;
        if (!updateOnce) inventory.OnValueChanged += OnInventoryChange;
    }

    private void OnInventoryChange(EncryptedLong amount) => OnChange(variable.Value);
}
