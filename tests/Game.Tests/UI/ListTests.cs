/*
 * Checks a scrolling list that switches its edge behaviour with its content, and an object that
 * events switch on and off. Both are built from templates under the canvas of one InterfaceRun.
 * The list needs a frame after a change before its layout and movement can be read, while the
 * events act at once.
 */
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Engine.Tests.Interface;
using Game.UI.Lists;
using Game.Variables.Commands;
using Xunit;

namespace Game.Tests.UI;

public sealed class ListTests : IDisposable
{
    private readonly InterfaceRun run = new(
        ("assets/events.json", """[{ "type": "ScriptableEvent", "name": "Call" }, { "type": "ScriptableEvent", "name": "Dismiss" }]"""),
        ("templates/List.json", """
            { "size": [200, 300], "ScrollView": { "content": "#Rows" }, "VerticalScrollList": { "objectsList": "#Rows" }, "PointerArea": {},
              "children": [{ "name": "Rows", "anchor": "stretch-top", "pivot": [0.5, 1], "VerticalGroup": {},
                "ContentSizeFitter": { "vertical": "Preferred" } }] }
            """),
        ("templates/Guest.json", """{ "size": [100, 100], "ActivateOnTrigger": { "activateTrigger": "@Call", "deactivateTrigger": "@Dismiss" } }"""));

    [Fact]
    public void AListGivesWayAtItsEdgesOnlyWhenThereIsMoreToSee()
    {
        VerticalScrollList list = Show("List").GetComponent<VerticalScrollList>();
        ScrollView scroll = list.GetComponent<ScrollView>();
        UIRect[] rows = [.. Enumerable.Range(0, 4).Select(i => run.Add($"Row {i}"))];
        // Three rows of 100 units fill the list's 300 exactly, so there is nothing to scroll yet.
        foreach (UIRect row in rows[..3]) list.AddObject(row);
        run.Frame();
        Assert.Equal((3, ScrollMovement.Clamped), (list.ChildrenCount, scroll.Movement));
        list.AddObject(rows[3]);
        run.Frame();
        // The fourth row follows 300 units of others and its middle is 50 further down, hence
        // -350.
        Assert.Equal((ScrollMovement.Elastic, -350), (scroll.Movement, rows[3].AnchoredPosition.Y));

        // The list's own rectangle is not one of its rows, so this call must leave the list alive,
        // although it asks for destruction.
        list.RemoveObject(list.UIRect, true);
        list.RemoveObject(rows[0], true);
        run.Frame();
        // A destroyed object compares equal to null, even though the array still refers to it.
        Assert.True(rows[0] == null && list != null && scroll.Movement == ScrollMovement.Clamped);
        list.Clear(false);
        // With false the rows leave the content but are not destroyed, as the next check shows.
        Assert.Equal((0, 0), (list.ChildrenCount, scroll.Content.ChildCount));
        Assert.True(rows[1] != null);
    }

    [Fact]
    public void AnObjectComesAndGoesBySignals()
    {
        SceneObject guest = Show("Guest");
        // The guest starts switched off and must still hear Call, so its subscription cannot
        // depend on being active.
        Assert.False(guest.IsActive);
        Library.Get<ScriptableEvent>("Call").Trigger();
        Assert.True(guest.IsActive);
        Library.Get<ScriptableEvent>("Dismiss").Trigger();
        Assert.False(guest.IsActive);
    }

    public void Dispose() => run.Dispose();

    private SceneObject Show(string template) => EngineObject.Instantiate(Templates.Get(template), run.Canvas.Transform);
}
