using System.Text;
using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>
/// Chooses the pocket that counts, so that it can be reached. The choice stays until it is cleared: rules, score and
/// rewards of a turn all ask here.
/// </summary>
public sealed class TargetPocketSystem : DataAsset
{
    private const int LastConvenientResolverIndex = 2;

    private readonly TargetPocketResolverBase[] resolvers =
    [
        new GetFirstTargetPocket(),
        new GetPocketForBallsTooCloseToPocket(),
        new GetPocketIfBallIsNearToCushion(),
        new GetClosestPocketWithIncreasedAngleThreshold(),
        new GetPocketWithLessBallsAsObstacle(),
        new GetClosestFreePocket(),
        new GetTheDefaultPocket()
    ];

    /// <summary>The opening of the cone behind a ball in which its pocket has to lie, in degrees.</summary>
    [Field] private float angleThreshold = 90;
    [Field] private string[] pocketAndBallLayers = [];
    [Field] private string[] cushionLayers = [];
    [Field] private TargetPocketHighlight highlightTemplate;

    private readonly List<TargetPocketData> targetPocketData = [];
    private TablePaths paths;
    private TargetPocketHighlight highlightInstance;

    public TargetPocketViews Views { get; private set; }
    public float AngleThreshold => angleThreshold;
    /// <summary>The pocket that counts, if there is one.</summary>
    public VisualPocket SelectedPocket { get; private set; }
    /// <summary>The ball that the pocket was chosen for.</summary>
    public Ball SelectedBall { get; private set; }
    /// <summary>Whether the pocket is easy to reach.</summary>
    public bool HasConvenientPocket { get; private set; } = true;
    /// <summary>What the last choice was made from.</summary>
    public IReadOnlyList<TargetPocketData> Candidates => targetPocketData;
    /// <summary>Who made the last choice.</summary>
    public string LastResolver { get; private set; } = "";

    private static MatchVariables Shared => MatchVariables.Instance;
    private TablePaths Paths => paths ??= new TablePaths(Layers.MaskOf([.. pocketAndBallLayers, .. cushionLayers]), Layers.MaskOf(cushionLayers));

    /// <summary>Called once, when the game starts.</summary>
    public void Initialize()
    {
        GameplayService.Instance.OnMatchAwakeEvent += ClearCachedVariables;
        Views = new TargetPocketViews(this);
        Views.Register();
    }

    /// <summary>The pocket that counts. It is chosen if there is none yet.</summary>
    public VisualPocket GetTargetPocket(PocketSelection selection)
    {
        if (SelectedPocket != null) return SelectedPocket;
        FindCandidates();
        if (targetPocketData.Count == 0) return null;
        if (selection == PocketSelection.Random) SelectAny();
        else SelectFirst();
        return SelectedPocket;
    }

    public bool IsTargetPocket(Pocket pocket) => SelectedPocket != null && SelectedPocket.PocketRepresentation.Equals(pocket);

    public void ClearCachedVariables()
    {
        HideHighlightFx();
        HasConvenientPocket = true;
        (SelectedBall, SelectedPocket) = (null, null);
    }

    public void ShowHighlightFx()
    {
        if (highlightTemplate == null || SelectedPocket == null) return;
        if (highlightInstance == null) highlightInstance = Instantiate(highlightTemplate);
        highlightInstance.ShowOn(SelectedPocket);
    }

    /// <summary>Lets one more pocket glow, until the caller destroys that glow.</summary>
    public TargetPocketHighlight AddHighlight(VisualPocket pocket)
    {
        TargetPocketHighlight added = Instantiate(highlightTemplate);
        added.ShowOn(pocket);
        return added;
    }

    public void HideHighlightFx()
    {
        if (highlightInstance != null) highlightInstance.SceneObject.SetActive(false);
    }

    /// <summary>All that is needed to look into a strange choice.</summary>
    public string GetBallsPositionLog()
    {
        StringBuilder log = new();
        log.Append($"Balls in level: {GameplayService.Instance.CurrentMatch.CurrentLevelNumber + 1}\nType of selection: {LastResolver} \n\n");
        foreach (Ball ball in Shared.CurrentBalls.Values) log.Append($"{ball.Name}\tPosition: {ball.Position}\tState: {ball.State.Name}\n");
        return log.ToString();
    }

    private void FindCandidates()
    {
        // While balls roll, their shapes in the scene still lie where the last picture showed them.
        Shared.CurrentTable.Value.UpdateVisuals();
        targetPocketData.Clear();
        Ball[] balls = Paths.TargetBalls is { Length: > 0 } targets ? targets : Shared.CurrentBalls.Values;
        foreach (Ball ball in balls)
            if (balls.Length < 2 || Paths.CanUse(ball))
                targetPocketData.Add(new(ball, Paths.FindPockets(ball, angleThreshold), Paths.HasFreePathToCueBall(ball)));
    }

    private void SelectFirst()
    {
        HasConvenientPocket = false;
        for (int i = 0; i < resolvers.Length; i++)
        {
            if (!resolvers[i].TryToGetTargetPocket(Paths, targetPocketData, out Ball ball, out VisualPocket pocket)) continue;
            (SelectedBall, SelectedPocket) = (ball, pocket);
            LastResolver = resolvers[i].GetType().Name;
            HasConvenientPocket = i <= LastConvenientResolverIndex;
            return;
        }
    }

    private void SelectAny()
    {
        TargetPocketData drawn = targetPocketData[RandomNumbers.Range(0, targetPocketData.Count)];
        if (drawn.VisualPockets.Length == 0) return;
        (SelectedBall, SelectedPocket) = (drawn.Ball, drawn.VisualPockets[RandomNumbers.Range(0, drawn.VisualPockets.Length)]);
    }
}
