/*
 * Shows one page at a time, the one in currentNode, and rebuilds its buttons when that value
 * changes, a scene loads or the menu opens or closes. Page buttons only write currentNode; the
 * callback set in Begin then leads through Rebuild to GenerateButtons. Rebuild first brings the
 * objects' pages up to date, which also renews the hot keys that Update polls, so it runs for a
 * closed menu as well.
 */
using Engine.Interface;
using Engine.Scenes;
using Game.Debug;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.DebugTools.Menu;

/// <summary>The debug menu on screen: a tree of pages, authored and made from objects' debug actions. Hot keys work while it is closed, too.</summary>
public sealed class DebugMenuPanel : Behaviour
{
    private const float OpenDragThreshold = 10;

    [Field] private CommandNodeVariable currentNode;
    [Field] private StringVariable debugMenuLog;
    [Field] private CommandButton commandButtonPrefab;
    [Field] private CommandNodeButton nodeButtonPrefab;
    [Field] private ToggleCommandButton toggleButtonPrefab;
    [Field] private SceneObject closedRoot, openRoot;
    [Field] private Label title;
    [Field] private ScrollView scrollView;
    [Field] private UIRect[] transformsThatSwitchSides = [];

    // What can be looked up by name.
    [Field] public BaseVariable[] Variables { get; private set; } = [];
    [Field] public ScriptableEvent[] Events { get; private set; } = [];
    [Field] public DataAsset[] Assets { get; private set; } = [];

    private readonly DebuggablePages debuggablePages = new();
    private float previousDragThreshold;

    private CommandNode Root => currentNode.InitialValue;

    public void Open() => SetOpen(true);
    public void Close() => SetOpen(false);

    public void SetOpen(bool open)
    {
        // Opening twice must not get past here: the second time would store 10 as the previous
        // threshold, and closing could no longer restore the real one.
        if (open == openRoot.IsActive) return;
        if (open) previousDragThreshold = EventSystem.DragThreshold;
        EventSystem.DragThreshold = open ? OpenDragThreshold : previousDragThreshold;
        openRoot.SetActive(open);
        closedRoot.SetActive(!open);
        // Comes after the switch of roots, because GenerateButtons makes buttons only if openRoot
        // is active.
        Rebuild();
    }

    /// <summary>Moves the menu to the other side of the screen.</summary>
    public void ToggleSide()
    {
        foreach (UIRect rect in transformsThatSwitchSides)
        {
            // Mirrors the horizontal axis: anchors from 0 to 0.3 become 0.7 to 1, a pivot at 0
            // goes to 1, and a position of 10 to -10. Anchors and position are read before the
            // first write, so no result rests on a half-changed rect.
            var (min, max, position) = (rect.AnchorMin, rect.AnchorMax, rect.AnchoredPosition);
            (rect.AnchorMin, rect.AnchorMax) = (min with { X = 1 - max.X }, max with { X = 1 - min.X });
            rect.Pivot = rect.Pivot with { X = 1 - rect.Pivot.X };
            rect.AnchoredPosition = position with { X = -position.X };
        }
    }

    /// <summary>The authored commands, depth first, and then the objects' actions.</summary>
    public IEnumerable<Command> FindCommands()
    {
        debuggablePages.Update(Root);
        return Below(Root).Concat(debuggablePages.Commands);

        static IEnumerable<Command> Below(CommandNode page) => page.Commands.Concat(page.Nodes.SelectMany(Below));
    }

    protected override void Initialize()
    {
        DebugMenu.DebugMenuLog = debugMenuLog;
        SceneManager.Loaded += OnSceneLoaded;
        Life.AtEnd(() => SceneManager.Loaded -= OnSceneLoaded);
    }

    protected override void Begin()
    {
        Root.SetParent(Root);
        currentNode.Follow(this, _ => Rebuild());
    }

    protected override void Update() => debuggablePages.CheckForHotkey();

    private void OnSceneLoaded(Scene scene, SceneMode mode) => Rebuild();

    private void Rebuild()
    {
        debuggablePages.Update(Root);
        // The update above may just have destroyed the page on show. No buttons are made in this
        // branch; the new value brings that about through the callback from Begin.
        if (currentNode.Value == null) currentNode.Value = Root; // its object has gone
        else GenerateButtons(currentNode.Value);
    }

    private void GenerateButtons(CommandNode page)
    {
        // Copied, because removing buttons can change the collection being walked.
        foreach (Transform button in scrollView.Content.Children.ToArray())
        {
            button.SceneObject.SetActive(false);
            Destroy(button.SceneObject);
        }
        if (!openRoot.IsActive) return;

        title.Text = page.Description;
        scrollView.StopMovement();
        scrollView.Content.AnchoredPosition = default;
        // The objects' actions are listed twice over: on their own pages and, all together, on the
        // root.
        bool isRoot = page == Root;
        if (!isRoot) AddButton(page.Parent);
        foreach (CommandNode node in page.Nodes.Concat(isRoot ? debuggablePages.Nodes : []).OrderBy(static node => node.Description, StringComparer.Ordinal))
            AddButton(node);
        // A toggle button casts its command to ToggleCommand, so only such commands may get that
        // prefab.
        foreach (Command command in page.Commands.Concat(isRoot ? debuggablePages.Commands : []).OrderBy(static it => it.Description, StringComparer.Ordinal))
            Add(command is ToggleCommand ? toggleButtonPrefab : commandButtonPrefab, command.Description).Initialize(command);
    }

    private void AddButton(CommandNode node) => Add(nodeButtonPrefab, node.Description).Initialize(node);

    private T Add<T>(T template, string caption) where T : Behaviour
    {
        T button = Instantiate(template, scrollView.Content);
        button.Name = caption;
        return button;
    }
}
