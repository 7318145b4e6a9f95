namespace Game.Matches;

/// <summary>Says something in a line at the screen's edge. What is said next takes its place.</summary>
public static class Footnote
{
    private static readonly PerRun<SceneObject> shown = new(static () => null);

    /// <param name="template">Holds an <see cref="IFootnoteNotification"/>.</param>
    public static void Say(SceneObject template, string message)
    {
        ref SceneObject current = ref shown.Value;
        if (current == null) current = EngineObject.Instantiate(template);
        current.GetComponent<IFootnoteNotification>().TriggerNotification(message, null);
    }
}

/// <summary>A line at the screen's edge that removes itself after a while.</summary>
public interface IFootnoteNotification
{
    void TriggerNotification(string message, Action onNotificationComplete);
}
