using Engine.Content;
using Engine.Hosting;
using Engine.Input;
using Engine.Objects;

namespace Services.StandIns;

/// <summary>
/// What a stand-in shows the player. Like a window of the system it lies above the game, which knows nothing of it,
/// and takes all presses and the back key. Who overrides a hook calls the base.
/// </summary>
public abstract class StandInSheet : Behaviour
{
    private bool isClosed;

    /// <summary>Shows a copy of a template that starts from "StandInSheet". Main thread only.</summary>
    public static T Open<T>(string template) where T : StandInSheet
    {
        T sheet = Instantiate(Library.Get<T>(template));
        KeepAcrossScenes(sheet);
        return sheet;
    }

    /// <summary>What the back key does.</summary>
    public abstract void Cancel();

    /// <summary>Takes the sheet away and gives its answer. Only the first one counts.</summary>
    protected void Close(Action answer)
    {
        if (isClosed) return;
        isClosed = true;
        Destroy(SceneObject);
        answer();
    }

    protected override void Initialize() => Input.WithholdBackKey(this);

    protected override void Update()
    {
        if (Input.WentDown(Key.Escape)) Cancel();
    }
}
