using System.Globalization;
using Engine.Content;
using Engine.Objects;

namespace Engine.Animation;

/// <summary>The states that an <see cref="Animator"/> can be in, and what leads from one to another.</summary>
public sealed class AnimatorGraph : DataAsset
{
    [Field] private AnimatorLayer[] layers = [];

    public IReadOnlyList<AnimatorLayer> Layers => layers;
}

/// <summary>States of which one is played at a time. Layers play side by side; later ones have the last word.</summary>
[Fields]
public sealed class AnimatorLayer
{
    [Field] private string start;
    [Field] private Dictionary<string, AnimatorState> states = [];
    [Field] private AnimatorTransition[] fromAny = [];

    /// <summary>The state it begins in; the first one unless named.</summary>
    public string Start => start ?? states.Keys.FirstOrDefault();
    public IReadOnlyDictionary<string, AnimatorState> States => states;
    public IReadOnlyList<AnimatorTransition> FromAny => fromAny;
}

/// <summary>One thing that an animator does: it plays a clip, or rests.</summary>
[Fields]
public sealed class AnimatorState
{
    [Field(Optional = true)] private AnimationClip clip;
    [Field] private float speed = 1;
    [Field] private AnimatorTransition[] next = [];
    [Field] private StateHook[] hooks = [];

    public AnimationClip Clip => clip;
    public float Speed => speed;
    public IReadOnlyList<AnimatorTransition> Next => next;
    public IReadOnlyList<StateHook> Hooks => hooks;
}

/// <summary>A way to another state. Without conditions it is taken when the clip has ended.</summary>
[Fields]
public sealed class AnimatorTransition
{
    [Field] private string to;
    [Field] private AnimatorCondition[] when = [];
    [Field] private bool atEnd;

    public string To => to;
    public IReadOnlyList<AnimatorCondition> When => when;
    public bool IsAtEnd => atEnd || when.Length == 0;
}

/// <summary>Told when an animator enters or leaves a state. One hook serves all animators of a graph.</summary>
[Fields]
public abstract class StateHook
{
    public virtual void Entered(Animator animator) { }
    public virtual void Left(Animator animator) { }
}

/// <summary>A test of one of an animator's values. Content writes it as "Open", "!Open", "Speed > 2" or "Speed &lt; 2".</summary>
public sealed class AnimatorCondition : IContentValue
{
    private char comparison;
    private float limit;

    public string Value { get; private set; }

    public bool Holds(float value) => comparison switch
    {
        '>' => value > limit,
        '<' => value < limit,
        '!' => value == 0,
        _ => value != 0,
    };

    void IContentValue.ReadContent(ContentNode node)
    {
        string[] words = node.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words is [_, ">" or "<", _] && float.TryParse(words[2], CultureInfo.InvariantCulture, out limit)) comparison = words[1][0];
        else if (words.Length != 1) throw new ContentException("A condition is written as \"Open\", \"!Open\", \"Speed > 2\" or \"Speed < 2\".");
        else if (words[0][0] == '!') comparison = '!';
        Value = words[0].TrimStart('!');
    }
}
