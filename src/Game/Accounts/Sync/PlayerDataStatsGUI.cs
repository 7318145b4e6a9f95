/*
 * Compares two saves figure by figure. A change in either model makes the view pass both sets of
 * figures to both columns, in opposite order, and each column hands its rows pairs of own and
 * other. The rows keep no earlier figures, so a redraw depends only on what the models hold then.
 */
using Engine.Drawing;
using Engine.Interface;
using Game.Localization;

namespace Game.Accounts.Sync;

/// <summary>Shows the device's save beside the cloud's.</summary>
public sealed class PlayerDataStatsGUI : Behaviour
{
    [Field] private PlayerSyncStats localStats;
    [Field] private PlayerSyncStats remoteStats;
    [Field] private SyncStatsModel localModel;
    [Field] private SyncStatsModel remoteModel;

    protected override void Initialize()
    {
        foreach (SyncStatsModel model in (SyncStatsModel[])[localModel, remoteModel])
        {
            model.ValueChanged += Show;
            // Without this, a model that changes after the view has ended would still call it.
            Life.AtEnd(() => model.ValueChanged -= Show);
        }
        // The event tells only of later changes, so figures set before now are drawn here.
        Show();
    }

    private void Show()
    {
        localStats.ShowData(localModel.Figures, remoteModel.Figures);
        remoteStats.ShowData(remoteModel.Figures, localModel.Figures);
    }
}

/// <summary>The five figures of one save.</summary>
public sealed class PlayerSyncStats : Behaviour
{
    [Field] private SyncFigureRow levels;
    [Field] private SyncFigureRow stars;
    [Field] private SyncFigureRow coins;
    [Field] private SyncFigureRow cues;
    [Field] private SyncFigureRow crowns;

    public void ShowData(SyncFigures own, SyncFigures other)
    {
        // Both sides are raised by one, so 0 reads as 1 and the comparison stays the same.
        levels.Show(own.Levels + 1, other.Levels + 1);
        stars.Show(own.Stars, other.Stars);
        coins.Show(own.Coins, other.Coins);
        cues.Show(own.Cues, other.Cues);
        crowns.Show(own.Crowns, other.Crowns);
    }
}

/// <summary>A figure that tells by colour and arrow how it stands against the other save's.</summary>
public sealed class SyncFigureRow : Behaviour
{
    [Field] private Label figure;
    [Field] private SceneObject ahead;
    [Field] private SceneObject behind;
    [Field] private Color smaller = new(1, 0, 0);
    [Field] private Color bigger = new(0, 1, 0);
    [Field] private Color equal = Color.White;

    public void Show(long own, long other)
    {
        figure.Text = own.ToString("N0", Numbers.InThrees);
        // With 1,200 against 900 this row turns bigger and its counterpart smaller; equal figures
        // show neither arrow.
        figure.Color = own > other ? bigger : own < other ? smaller : equal;
        ahead.SetActive(own > other);
        behind.SetActive(own < other);
    }
}
