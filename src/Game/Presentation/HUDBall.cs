using Engine.Drawing;
using Engine.Interface;
using Game.Core;
using Game.Physics;

namespace Game.Presentation;

/// <summary>The picture of a ball on the screen.</summary>
public sealed class HUDBall : InterfaceBehaviour
{
    [Field] private Image face;
    [Field] private CanvasGroup group;

    public float Opacity { get => group.Alpha; set => group.Alpha = value; }

    /// <summary>Without a look, it keeps the one it has.</summary>
    public void Setup(HUDBallConfigurationEntry look)
    {
        if (look != null) face.Sprite = look.FaceImage;
    }
}

/// <summary>How a ball looks on the screen.</summary>
[Fields]
public sealed class HUDBallConfigurationEntry : IInspectorDictionaryEntry<string>
{
    [Field] private BallType ballType;
    [Field] private int number;
    [Field] private Sprite faceImage;

    public string Key => CreateKey(ballType, number);
    public Sprite FaceImage => faceImage;

    public static string CreateKey(BallType type, int number) => $"{(int)type} {number}";
}

public sealed class HUDBallConfiguration : InspectorDictionary<string, HUDBallConfigurationEntry>
{
    /// <summary>Null for a ball that has no look.</summary>
    public HUDBallConfigurationEntry EntryForBall(Ball ball)
    {
        string key = HUDBallConfigurationEntry.CreateKey(ball.Type, ball.Number);
        return ContainsKey(key) ? this[key] : null;
    }
}
