/*
 * Gathers the wallet variables in one object that content fills and code only reads. The types at
 * the end add no behaviour: amounts, credits and debits all come from WalletProductVariable, and
 * which product a variable stands for is decided by the product id set in its asset, not by its
 * type.
 */
namespace Game.Economy;

/// <summary>The variable of each product that code asks for by name. Those that the game does not sell are empty.</summary>
[Fields]
public sealed class WalletProductsData
{
    [Field] private AimBoostWalletProductVariable aimBoost;
    [Field] private CoinDoublerWalletProductVariable coinDoubler;
    [Field] private CoinsWalletProductVariable coins;
    [Field] private LifeWalletProductVariable life;
    [Field] private RefillLivesWalletProductVariable refillLives;
    [Field] private ExtraShotsWalletProductVariable extraShots;
    /// <summary>
    /// May be left empty by content, so whoever reads FreeLevelEntry must allow for null.
    /// </summary>
    [Field(Optional = true)] private LevelFreeEntryWalletProductVariable freeLevelEntry;
    [Field] private RepositionWalletProductVariable reposition;
    [Field] private UndoWalletProductVariable undo;
    [Field] private InfiniteLivesWalletProductVariable infiniteLives;
    /// <summary>
    /// May be null like the free entry, even where the plain infinite lives are set.
    /// </summary>
    [Field(Optional = true)] private InfiniteLives6HoursWalletProductVariable infiniteLives6Hours;

    public AimBoostWalletProductVariable AimBoost => aimBoost;
    public CoinDoublerWalletProductVariable CoinDoubler => coinDoubler;
    public CoinsWalletProductVariable Coins => coins;
    public LifeWalletProductVariable Life => life;
    public RefillLivesWalletProductVariable RefillLives => refillLives;
    public ExtraShotsWalletProductVariable ExtraShots => extraShots;
    public LevelFreeEntryWalletProductVariable FreeLevelEntry => freeLevelEntry;
    public RepositionWalletProductVariable Reposition => reposition;
    public UndoWalletProductVariable Undo => undo;
    public InfiniteLivesWalletProductVariable InfiniteLives => infiniteLives;
    public InfiniteLives6HoursWalletProductVariable InfiniteLives6Hours => infiniteLives6Hours;
}

// A type for each, so that content cannot give one in place of another.

public sealed class AimBoostWalletProductVariable : WalletProductVariable;

public sealed class CoinDoublerWalletProductVariable : WalletProductVariable;

public sealed class LifeWalletProductVariable : WalletProductVariable;

/// <summary>
/// RefillLivesConsumableImplementation declares its field with this type, so a variable of another
/// product type does not fit there.
/// </summary>
public sealed class RefillLivesWalletProductVariable : WalletProductVariable;

public sealed class ExtraShotsWalletProductVariable : WalletProductVariable;

public sealed class LevelFreeEntryWalletProductVariable : WalletProductVariable;

public sealed class RepositionWalletProductVariable : WalletProductVariable;

public sealed class UndoWalletProductVariable : WalletProductVariable;

public sealed class InfiniteLivesWalletProductVariable : WalletProductVariable;

/// <summary>
/// A sibling of InfiniteLivesWalletProductVariable, not derived from it: code that takes one does
/// not accept the other, and a credit to one leaves the other's amount alone as long as their
/// product ids differ.
/// </summary>
public sealed class InfiniteLives6HoursWalletProductVariable : WalletProductVariable;
