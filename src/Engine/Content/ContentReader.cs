/*
 * Turns content nodes into typed values and sets them on the fields of objects. Fill walks the
 * members of a record and calls TryRead for each; TryRead leaves the choice of form to ReadValue,
 * which comes back to TryRead for items and to Fill for nested records. A form that does not fit
 * gives null or throws, and TryRead turns either into an entry in the list of mistakes, so reading
 * goes on. That list, the optional flag and the scope are state of one reader; SetScope has to
 * come before anything with "#" names is read.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Running;
using Engine.Sound;
using Engine.Text;

namespace Engine.Content;

/// <summary>
/// Fills authored fields from content. A text that starts with "@" names an asset or template, one with "#" an object
/// of the same template. Mistakes are collected, so that all can be told at once.
/// </summary>
public sealed class ContentReader
{
    /// <summary>
    /// Shared by all readers. A second form for the same type replaces the first.
    /// </summary>
    private static readonly System.Collections.Concurrent.ConcurrentDictionary<Type, Func<string, object>> textForms = new();

    private readonly List<string> mistakes = [];
    /// <summary>
    /// Until SetScope is called there are no roots and no nearest object, so each "#" name is
    /// reported as missing.
    /// </summary>
    private IReadOnlyList<SceneObject> roots = [];
    private SceneObject near;
    /// <summary>Whether the field that is being read may stay empty.</summary>
    private bool isOptional = true;

    static ContentReader()
    {
        // The type is inferred from Texture, so this form serves texture fields. Sprites have a
        // branch of their own in ReadValue, which also hands over the node.
        AddTextForm(static key => Pictures.Get(key).Texture);
        AddTextForm<Font>(Font.Get);
        AddTextForm<AudioClip>(Sounds.Get);
    }

    internal ContentReader()
    {
    }

    public IReadOnlyList<string> Mistakes => mistakes;

    /// <summary>Whether a field stays as it was if anything in its new value is a mistake.</summary>
    internal bool KeepsWhatWorked { get; init; }

    /// <summary>Where "#" names are looked up: around an object, the nearest first, then everywhere below the roots.</summary>
    internal void SetScope(SceneObject nearest, IReadOnlyList<SceneObject> all) => (near, roots) = (nearest, all);

    /// <summary>Teaches content to write values of a type as text, such as a picture by its key.</summary>
    public static void AddTextForm<T>(Func<string, T> read) => textForms[typeof(T)] = text => read(text);

    /// <summary>
    /// Library cuts a mistake at its first colon to learn which file is faulty, so the place must
    /// stay in front.
    /// </summary>
    public void Report(ContentNode node, string message) => mistakes.Add($"{node.Place}: {message}");

    /// <summary>Tells all mistakes so far.</summary>
    /// <exception cref="ContentException">There are some, though there must be none.</exception>
    internal void TellMistakes(bool mustBeFlawless)
    {
        // The exception carries all mistakes in one message, one per line, and they are then not
        // added to ContentMistakes here.
        if (mustBeFlawless && mistakes.Count > 0) throw new ContentException(string.Join('\n', mistakes));
        ContentMistakes.Add(mistakes);
    }

    /// <summary>Fills the fields of an object that a record names, apart from <paramref name="reserved"/> ones.</summary>
    public void Fill(object owner, ContentNode record, params ReadOnlySpan<string> reserved)
    {
        if (record.Kind != NodeKind.Record)
        {
            Report(record, $"{owner.GetType().Name} needs a record {{ … }} of its fields.");
            return;
        }
        FieldModel model = FieldModel.Of(owner.GetType());
        // Nested records change the flag while they are read. It is put back at the end, so that
        // the next item of a list is judged by the field that holds the list, not by the last
        // field of the item before.
        bool isOwnerOptional = isOptional;
        foreach ((string name, ContentNode node) in record.Members)
        {
            if (reserved.Contains(name)) continue;
            AuthoredField field = model.Find(name);
            // Mistakes at any depth of the value raise this count. With 2 before and 3 after, a
            // reader that keeps what worked does not set the field, even though TryRead gave true.
            int known = mistakes.Count;
            isOptional = field?.IsOptional ?? true;
            if (field == null)
                Report(node, $"{owner.GetType().Name} has no field \"{name}\".{Spelling.Hint(name, model.Fields.Select(static field => field.Name))}");
            else if (TryRead(field.Type, node, out object value))
            {
                // Comes before the value is set, because this report too must count as a mistake
                // when old values are to be kept.
                if (field.IsTooShort(value)) Report(node, $"\"{name}\" needs {field.Least} items at least.");
                if (!KeepsWhatWorked || mistakes.Count == known) field.Set(owner, value);
            }
            // The callback holds on to the asset and sets its field directly, past the checks
            // above.
            if (field?.Type == typeof(Color) && owner is DataAsset) Palette.Follow(node.Text, color => field.Set(owner, color));
        }
        isOptional = isOwnerOptional;
        // Runs after the last member, even if some had mistakes. Inner records finish first, so
        // their listeners are called before the one of the owner.
        if (owner is IFieldListener listener) Guard.Call(listener.AfterFieldsRead);
    }

    /// <summary>Reads a value whose type only its owner knows. A mistake in it throws a <see cref="ContentException"/>.</summary>
    public static object ReadAlone(Type type, ContentNode node)
    {
        // A fresh reader has no scope, so "#" names cannot be found here, and null is accepted for
        // reference types.
        ContentReader reader = new();
        reader.TryRead(type, node, out object value);
        return reader.mistakes.Count == 0 ? value : throw new ContentException(string.Join('\n', reader.mistakes));
    }

    /// <summary>
    /// A mistake gives the default value, which may look like a real one; use TryRead where the
    /// difference matters.
    /// </summary>
    public T Read<T>(ContentNode node) => TryRead(typeof(T), node, out object value) ? (T)value : default;

    /// <summary>Reads a value of a type; a mistake is noted and gives false.</summary>
    public bool TryRead(Type type, ContentNode node, out object value)
    {
        value = null;
        // A nullable type accepts null even where the field is not optional. Anything else is read
        // as the inner type, since a boxed int? is the same as a boxed int.
        if (Nullable.GetUnderlyingType(type) is { } inner) return node.Kind == NodeKind.Null || TryRead(inner, node, out value);
        // For a required field null goes on to ReadValue, where it fits hardly any form and so
        // becomes a mistake.
        if (node.Kind == NodeKind.Null && !type.IsValueType && isOptional) return true;
        try
        {
            value = ReadValue(type, node);
            if (value != null) return true;
        }
        catch (ContentException fault)
        {
            // The exception already says what is wrong; only the place is added.
            Report(node, fault.Message);
            return false;
        }
        catch (Exception fault) when (fault is FormatException or OverflowException or ArgumentException or InvalidCastException)
        {
        }
        // Reached when ReadValue gives null or a conversion fails. For a byte field, 300 overflows
        // and is told as "300" is no whole number.
        Report(node, $"\"{Shorten(node)}\" is no {Describe(type)}.");
        return false;
    }

    private object ReadValue(Type type, ContentNode node)
    {
        if (type == typeof(string)) return node.Kind is NodeKind.Text or NodeKind.Number or NodeKind.Flag ? node.Text : null;
        if (type == typeof(bool)) return node.Kind == NodeKind.Flag ? node.Flag : null;
        // Case is ignored and flags can be joined: "Left|Right" becomes "Left,Right", which
        // Enum.TryParse combines. Numbers are accepted as well.
        if (type.IsEnum)
            return node.Kind is NodeKind.Text or NodeKind.Number && Enum.TryParse(type, node.Text.Replace('|', ','), true, out object choice) ? choice : null;
        if (type.IsPrimitive) return node.Kind == NodeKind.Number ? ReadNumber(type, node.Text) : null;
        if (type == typeof(Vector2)) return Numbers(node, 2) is { } two ? new Vector2(two[0], two[1]) : null;
        // The third number may be left out: [1, 2] gives (1, 2, 0).
        if (type == typeof(Vector3)) return Numbers(node, 2, 3) is { } three ? new Vector3(three[0], three[1], three.Length > 2 ? three[2] : 0) : null;
        if (type == typeof(Vector4)) return Numbers(node, 4) is { } four ? new Vector4(four[0], four[1], four[2], four[3]) : null;
        // A rotation is written as a single number, not as the four parts of a quaternion.
        if (type == typeof(Quaternion)) return node.Kind == NodeKind.Number ? Transform.RotationBy((float)node.Number) : null;
        if (type == typeof(Color)) return Palette.TryGet(node.Text, out Color color) ? color : null;
        if (type == typeof(Sprite) && node is { Kind: NodeKind.Text, Text: not ['@' or '#', ..] }) return Pictures.Get(node.Text, namedAt: node);
        if (node.Kind == NodeKind.Text && node.Text is not ['@' or '#', ..] && textForms.TryGetValue(type, out Func<string, object> fromText))
            return fromText(node.Text);
        if (type == typeof(AuthoredCall) && node.Kind == NodeKind.Text) return ReadCall(node);
        if (type == typeof(AuthoredEvent)) return ReadEvent(node);
        if (type.IsArray) return ReadList(type.GetElementType(), node)?.ToArray(type.GetElementType());
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)) return ReadList(type.GetGenericArguments()[0], node)?.ToList(type);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>)) return ReadMap(type, node);
        if (typeof(IContentValue).IsAssignableFrom(type)) return ReadOwnForm(type, node);
        // A lone "@" or "#" names nothing, so it falls through to null and is told as a mistake.
        if (node.Kind == NodeKind.Text && node.Text.Length > 1)
        {
            if (node.Text[0] == '#') return FindInTemplate(type, node);
            if (node.Text[0] == '@') return Library.Find(node.Text[1..], type) ?? throw new ContentException(Library.Explain(node.Text[1..], type));
        }
        return node.Kind == NodeKind.Record ? ReadRecord(type, node) : null;
    }

    private object FindInTemplate(Type type, ContentNode node)
    {
        string name = node.Text[1..];
        SceneObject found = FindObject(name) ?? throw new ContentException($"There is no object \"{name}\" here.");
        // A field that can hold a SceneObject gets the object itself. For other types the first
        // component that fits is taken.
        if (type.IsAssignableFrom(typeof(SceneObject))) return found;
        foreach (Component component in found.Components)
            if (type.IsInstanceOfType(component)) return component;
        throw new ContentException($"\"{name}\" has no {type.Name}.");
    }

    /// <summary>
    /// Only the first part of a path is searched at every depth; the rest is followed from there.
    /// For "Popup/Close", "Popup" is looked for and "Close" is then found from it.
    /// </summary>
    private SceneObject FindObject(string path)
    {
        string first = path.Split('/')[0];
        // Each step outwards searches the whole branch below the next parent, so a name close by
        // wins over the same name further away. If the first part is found but the rest of the
        // path is not, the search goes on outwards.
        for (Transform around = near?.Transform; around is not null; around = around.Parent)
            if (Below(around) is { } found) return found;
        foreach (SceneObject root in roots)
            if (Below(root.Transform) is { } found) return found;
        return null;

        SceneObject Below(Transform top)
        {
            // The top counts as well, so an object can be named from within its own branch.
            Transform found = top.Name == first ? top : top.FindDeep(first);
            return first.Length == path.Length ? found?.SceneObject : found?.Find(path[(first.Length + 1)..])?.SceneObject;
        }
    }

    /// <summary>Reads "#Popup.Close" or "@GiveCoins.Execute", with an argument in brackets if the method takes one.</summary>
    private AuthoredCall ReadCall(ContentNode node)
    {
        string text = node.Text, argument = null;
        if (text.EndsWith(')') && text.IndexOf('(') is > 0 and int bracket) (text, argument) = (text[..bracket], text[(bracket + 1)..^1]);
        int dot = text.LastIndexOf('.');
        // At least one character must stand between the mark and the last dot. An empty text has
        // no dot, so dot is -1 and text[0] is not touched.
        if (dot < 2 || text[0] is not ('#' or '@'))
            throw new ContentException($"\"{node.Text}\" is no call such as \"#Popup.Close\" or \"@GiveCoins.Execute\".");
        // In "#Popup.Close" the dot is at 6, which gives "Popup" and "Close".
        string name = text[1..dot], method = text[(dot + 1)..];
        EngineObject target = text[0] == '#' ? FindObject(name) : Library.Find(name, typeof(DataAsset));
        if (target is null) throw new ContentException($"\"{node.Text}\" calls {name}, which is not there.");
        // The method is looked up while content is read, so that a wrong name is told with file
        // and line and not first when the call is made.
        if (AuthoredCall.Resolve(target, method, argument != null).Method == null)
            throw new ContentException($"{target} has no public method \"{method}\" that fits.");
        return new AuthoredCall(target, method, argument);
    }

    private object ReadEvent(ContentNode node)
    {
        AuthoredEvent authored = new();
        if (node.Kind == NodeKind.Text) authored.SetCalls([ReadCall(node)]);
        else if (TryRead(typeof(List<AuthoredCall>), node, out object calls)) authored.SetCalls((List<AuthoredCall>)calls);
        // Returned even if the calls could not be read: the inner TryRead has noted the mistake,
        // and null here would add a second one.
        return authored;
    }

    private object ReadRecord(Type type, ContentNode node)
    {
        // A "type" member picks a more exact type, unless the declared type has a field of that
        // name; then it is ordinary data.
        if (node["type"] is { Kind: NodeKind.Text } named && FieldModel.Of(type).Find("type") == null)
            type = TypeRegistry.Find(named.Text, type)
                ?? throw new ContentException(
                    $"There is no {type.Name} called \"{named.Text}\".{Spelling.Hint(named.Text, [TypeRegistry.Nearest(named.Text, type) ?? ""])}");
        // Scene objects and components cannot be written in place, only referred to. Null makes
        // TryRead report the record.
        if (typeof(EngineObject).IsAssignableFrom(type) && !typeof(DataAsset).IsAssignableFrom(type)) return null;
        if (type.IsAbstract || type.IsInterface) throw new ContentException($"Say which {type.Name} it is with \"type\".");
        // An inner asset with a name joins the library and can be found by "@"; one without a name
        // is known only to the field that holds it.
        object value = typeof(DataAsset).IsAssignableFrom(type)
            ? Library.AddInner(type, node["name"]?.Text ?? "")
            : Activator.CreateInstance(type, true);
        // The members used above to choose type and name are skipped, or Fill would report them as
        // unknown fields. Outside of assets, "type" is filled if the chosen type has such a field.
        Fill(value, node, typeof(DataAsset).IsAssignableFrom(type) ? ["type", "name"] : FieldModel.Of(type).Find("type") == null ? ["type"] : []);
        // The exception becomes a mistake in TryRead, and that makes Fill keep the old value
        // instead of one with a required reference missing.
        if (KeepsWhatWorked && ForgottenReferences.In(value).FirstOrDefault() is { } forgotten) throw new ContentException($"{forgotten} is empty.");
        return value;
    }

    private static object ReadOwnForm(Type type, ContentNode node)
    {
        IContentValue value = (IContentValue)Activator.CreateInstance(type, true);
        value.ReadContent(node);
        return value;
    }

    private Items ReadList(Type itemType, ContentNode node)
    {
        if (node.Kind != NodeKind.List) return null;
        Items items = new(node.Items.Count);
        // An item with a mistake keeps its place with a default value, so the others do not move:
        // [1, "x", 3] read as int gives 1, 0, 3 and one mistake.
        foreach (ContentNode item in node.Items)
            items.Add(TryRead(itemType, item, out object value) ? value : itemType.IsValueType ? Activator.CreateInstance(itemType) : null);
        return items;
    }

    private object ReadMap(Type type, ContentNode node)
    {
        if (node.Kind != NodeKind.Record) return null;
        IDictionary map = (IDictionary)Activator.CreateInstance(type);
        Type[] sides = type.GetGenericArguments();
        foreach ((string key, ContentNode item) in node.Members)
        {
            // A key that cannot be converted throws, and TryRead then rejects the whole map. A bad
            // value only leaves out its own entry.
            object realKey = sides[0] == typeof(string) ? key
                : sides[0].IsEnum ? Enum.Parse(sides[0], key, true)
                : Convert.ChangeType(key, sides[0], CultureInfo.InvariantCulture);
            // Of two equal keys the later one wins if its value can be read.
            if (TryRead(sides[1], item, out object value)) map[realKey] = value;
        }
        return map;
    }

    private static object ReadNumber(Type type, string text)
    {
        if (type == typeof(float)) return float.Parse(text, CultureInfo.InvariantCulture);
        if (type == typeof(double)) return double.Parse(text, CultureInfo.InvariantCulture);
        // Whole numbers go through long, so 1.5 and 1e3 are format errors, and the conversion to
        // the narrower type throws on overflow instead of cutting digits off.
        return Convert.ChangeType(long.Parse(text, CultureInfo.InvariantCulture), type, CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Gives null unless the node is a list of numbers with a fitting length. Without most, the
    /// length must be exactly least; with 2 and 3, either will do.
    /// </summary>
    private static float[] Numbers(ContentNode node, int least, int most = 0)
    {
        if (node.Kind != NodeKind.List || node.Items.Count < least || node.Items.Count > Math.Max(least, most)) return null;
        float[] numbers = new float[node.Items.Count];
        for (int i = 0; i < numbers.Length; i++)
        {
            if (node.Items[i].Kind != NodeKind.Number) return null;
            numbers[i] = (float)node.Items[i].Number;
        }
        return numbers;
    }

    private static string Shorten(ContentNode node) => node.Kind switch
    {
        NodeKind.List => "[…]",
        NodeKind.Record => "{…}",
        NodeKind.Null => "null",
        _ => node.Text,
    };

    /// <summary>
    /// Completes the sentence "… is no …" in TryRead. Flags come before the primitive types,
    /// because bool is one and would be called a whole number.
    /// </summary>
    private static string Describe(Type type)
    {
        if (type.IsEnum) return $"{type.Name} ({string.Join(", ", Enum.GetNames(type))})";
        if (type == typeof(bool)) return "flag (true or false)";
        if (type == typeof(Vector2)) return "pair of numbers such as [0, 0]";
        if (type.IsPrimitive) return type == typeof(float) || type == typeof(double) ? "number" : "whole number";
        if (type.IsGenericType && type.GetGenericArguments() is [Type key, Type value]) return $"record that gives a {Describe(key)} its {Describe(value)}";
        return type.IsGenericType ? $"list of {type.GetGenericArguments()[0].Name}" : type.Name;
    }

    /// <summary>
    /// Holds items boxed until the array or list type, known only at run time, can be created by
    /// reflection.
    /// </summary>
    private sealed class Items(int capacity) : List<object>(capacity)
    {
        public Array ToArray(Type itemType)
        {
            Array array = Array.CreateInstance(itemType, Count);
            for (int i = 0; i < Count; i++) array.SetValue(this[i], i);
            return array;
        }

        public IList ToList(Type listType)
        {
            IList list = (IList)Activator.CreateInstance(listType);
            foreach (object item in this) list.Add(item);
            return list;
        }
    }
}

/// <summary>A value with a written form of its own, such as a curve.</summary>
public interface IContentValue
{
    /// <summary>Throws a <see cref="ContentException"/> that says what is expected.</summary>
    void ReadContent(ContentNode node);
}
