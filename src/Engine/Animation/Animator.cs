/*
 * Runs one state machine per layer of a graph and plays the clip of each layer's state. Callers
 * leave requests through Play, or set values and triggers; Advance then has each Layer enter the
 * state asked for or look for a transition, and moves its ClipRun on. Layers share the animator's
 * values and take their turns in graph order, so a trigger used up by one is down for those after
 * it. CurrentLayers builds the layers anew once the graph is another one.
 */
using Engine.Objects;
using Engine.Running;

namespace Engine.Animation;

/// <summary>Plays the clips of the states it goes through. Changes of state take effect in the animation phase of the frame.</summary>
public sealed class Animator : PlayedBehaviour
{
    [Field(Optional = true)] private AnimatorGraph graph;
    [Field] private float speed = 1;
    [Field] private bool keepState;

    /// <summary>
    /// Numbers, flags and raised triggers share this store; a name that is absent counts as 0.
    /// </summary>
    private readonly Dictionary<string, float> values = [];
    /// <summary>
    /// Names that SetTrigger has been given. They stay when the flag is taken back, since only the
    /// values tell whether it is up.
    /// </summary>
    private readonly HashSet<string> triggers = [];
    private Layer[] layers = [];
    private AnimatorGraph layersOf;

    public AnimatorGraph Graph { get => graph; set => graph = value; }

    public float Speed
    {
        get => speed;
        set => speed = Math.Max(0, value);
    }

    /// <summary>Whether it goes on where it was when its object is active again, instead of starting anew.</summary>
    public bool KeepsState { get => keepState; set => keepState = value; }

    /// <summary>A number that stands for a state's name.</summary>
    public static int HashOf(string state)
    {
        // This is 32-bit FNV-1a over UTF-16 letters instead of bytes; the result may be negative.
        uint hash = 2166136261;
        foreach (char letter in state) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    /// <summary>Plays a state from its start, on the first layer that has it.</summary>
    public void Play(string state)
    {
        foreach (Layer layer in CurrentLayers)
        {
            if (!layer.Definition.States.ContainsKey(state)) continue;
            // Until the next frame a further Play replaces this request.
            layer.Asked = state;
            return;
        }
        Log.Warning($"{Name} has no animator state \"{state}\".");
    }

    /// <summary>
    /// Hashes the names one after another until one fits, so it costs more than a call by name.
    /// </summary>
    public void Play(int stateHash)
    {
        foreach (Layer layer in CurrentLayers)
            foreach (string state in layer.Definition.States.Keys)
            {
                if (HashOf(state) != stateHash) continue;
                layer.Asked = state;
                return;
            }
        Log.Warning($"{Name} has no animator state with the hash {stateHash}.");
    }

    /// <summary>
    /// A state asked for counts at once, and the one still playing on that layer no longer does.
    /// </summary>
    public bool IsIn(string state)
    {
        foreach (Layer layer in CurrentLayers)
            if ((layer.Asked ?? layer.StateName) == state) return true;
        return false;
    }

    /// <summary>Sets a flag that the first transition it leads to takes back.</summary>
    public void SetTrigger(string name)
    {
        triggers.Add(name);
        values[name] = 1;
    }

    public void ResetTrigger(string name) => values.Remove(name);
    public void SetBool(string name, bool value) => values[name] = value ? 1 : 0;
    public bool GetBool(string name) => GetFloat(name) != 0;
    public void SetFloat(string name, float value) => values[name] = value;
    public float GetFloat(string name) => values.GetValueOrDefault(name);

    /// <summary>Seconds of the clip with this name among those of all states; 0 if there is none.</summary>
    public float LengthOf(string clip)
    {
        foreach (Layer layer in CurrentLayers)
            foreach (AnimatorState state in layer.Definition.States.Values)
                if (state.Clip != null && state.Clip.Name == clip) return state.Clip.Length;
        return 0;
    }

    protected override void Deactivate()
    {
        // Keeping the state also keeps values and raised triggers, and the hooks are not told of
        // leaving.
        if (keepState) return;
        foreach (Layer layer in layers) layer.Leave();
        values.Clear();
    }

    internal override void Advance()
    {
        // At speed 0 the clips stand still, but transitions are still taken.
        foreach (Layer layer in CurrentLayers) layer.Advance(Time.Delta * speed);
    }

    private Layer[] CurrentLayers
    {
        get
        {
            if (ReferenceEquals(layersOf, graph)) return layers;
            // The old layers leave first, so that their hooks hear of it before the new graph
            // takes over.
            foreach (Layer layer in layers) layer.Leave();
            layersOf = graph;
            layers = graph == null ? [] : [.. graph.Layers.Select(definition => new Layer(this, definition))];
            return layers;
        }
    }

    /// <summary>Only a trigger may start a state again; a flag that stays up would do so every frame.</summary>
    private bool HasTriggerIn(AnimatorTransition transition)
    {
        for (int i = 0; i < transition.When.Count; i++)
            if (triggers.Contains(transition.When[i].Value)) return true;
        return false;
    }

    /// <summary>
    /// Answers whether all conditions hold, and if so takes their triggers back. It therefore may
    /// be asked only when the transition will be taken; one that is half met uses up nothing.
    /// </summary>
    private bool Allows(AnimatorTransition transition)
    {
        IReadOnlyList<AnimatorCondition> conditions = transition.When;
        for (int i = 0; i < conditions.Count; i++)
            if (!conditions[i].Holds(GetFloat(conditions[i].Value))) return false;
        for (int i = 0; i < conditions.Count; i++)
            if (triggers.Contains(conditions[i].Value)) values.Remove(conditions[i].Value);
        return true;
    }

    /// <summary>What one layer is doing.</summary>
    private sealed class Layer(Animator animator, AnimatorLayer definition)
    {
        private AnimatorState state;
        private ClipRun run;

        public AnimatorLayer Definition => definition;
        public string StateName { get; private set; }
        /// <summary>The state that the next frame begins with.</summary>
        public string Asked { get; set; }

        /// <summary>
        /// A request goes before transitions, and those from any state before the state's own. A
        /// layer without a state enters the start and may leave it in the same frame. A new run
        /// shows its beginning on its first advance, whatever the seconds.
        /// </summary>
        public void Advance(float seconds)
        {
            if (Asked != null) Enter(Asked);
            else
            {
                if (state == null) Enter(definition.Start);
                if (state != null && (Choose(definition.FromAny) ?? Choose(state.Next)) is { } next) Enter(next);
            }
            if (state != null) run?.Advance(seconds * state.Speed);
        }

        public void Leave()
        {
            // The state is cleared before the hooks run, so a nested call finds nothing left to
            // leave.
            AnimatorState left = state;
            state = null;
            StateName = null;
            run = null;
            if (left == null) return;
            foreach (StateHook hook in left.Hooks) Guard.Call(() => hook.Left(animator));
        }

        private void Enter(string name)
        {
            // Cleared before the hooks are called, so a Play from within one is kept for the next
            // frame.
            Asked = null;
            Leave();
            if (name == null) return;
            // A failed lookup sets the state to null, and the next frame begins at the start state
            // unless another is asked for.
            if (!definition.States.TryGetValue(name, out state))
            {
                Log.Error($"The animator graph {animator.graph.Name} leads to a state \"{name}\" that it does not have.");
                return;
            }
            StateName = name;
            run = state.Clip == null ? null : new(state.Clip, animator.SceneObject);
            foreach (StateHook hook in state.Hooks) Guard.Call(() => hook.Entered(animator));
        }

        /// <summary>
        /// The first transition in the list that passes wins.
        /// </summary>
        private string Choose(IReadOnlyList<AnimatorTransition> transitions)
        {
            for (int i = 0; i < transitions.Count; i++)
            {
                AnimatorTransition transition = transitions[i];
                // A state without a clip counts as ended at once; a looping clip never ends, so
                // this way stays closed to it.
                if (transition.IsAtEnd && run is { IsEnded: false }) continue;
                if (transition.To == StateName && !animator.HasTriggerIn(transition)) continue;
                if (animator.Allows(transition)) return transition.To;
            }
            return null;
        }
    }
}
