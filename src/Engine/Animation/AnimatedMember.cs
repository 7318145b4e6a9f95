/*
 * Turns a type and a member's name into an object that writes numbers to that member. Of asks a
 * shared cache; on a miss Search walks up the class hierarchy, Make picks the conversion for the
 * member's type, and Typed builds delegates that read and write it. Reflection is thus left to the
 * first request, and later writes go through the delegates alone. A name that leads nowhere is
 * cached too, as null.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;
using System.Reflection.Emit;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Animation;

/// <summary>A field or property that curves can move, written without making garbage.</summary>
internal abstract class AnimatedMember
{
    /// <summary>
    /// DeclaredOnly makes Search ask level by level, which also finds private members of base
    /// classes; asking the derived type alone would not return them.
    /// </summary>
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<(Type, string), AnimatedMember> known = new();

    /// <summary>Finds a member by name; a property is preferred to a field of the same name in other letters. Null if there is none.</summary>
    public static AnimatedMember Of(Type component, string name) =>
        known.GetOrAdd((component, name), static key => Search(key.Item1, key.Item2));

    /// <param name="part">Which number of a vector or colour, or -1 for all.</param>
    public abstract void Write(Component owner, int part, float value);

    /// <summary>
    /// The level nearest to the component's own type wins. The type must derive from EngineObject,
    /// where the walk ends.
    /// </summary>
    private static AnimatedMember Search(Type component, string name)
    {
        for (Type level = component; level != typeof(EngineObject); level = level.BaseType)
        {
            // A property whose type Make does not know is passed over, so a field can still be
            // found. The field's name must match exactly.
            foreach (PropertyInfo property in level.GetProperties(Own))
                if (property.CanRead && property.CanWrite && property.Name.Equals(name, StringComparison.OrdinalIgnoreCase)
                    && Make(property, property.PropertyType) is { } found)
                    return found;
            if (level.GetField(name, Own) is { } field && Make(field, field.FieldType) is { } own) return own;
        }
        return null;
    }

    /// <summary>
    /// Numbers and flags ignore the part. Rounding goes to the even neighbour at a half, so 2.5
    /// gives 2. A single curve on a colour sets red, green and blue but keeps the old alpha.
    /// </summary>
    private static AnimatedMember Make(MemberInfo member, Type type) => type switch
    {
        _ when type == typeof(float) => Make<float>(member, static (_, _, value) => value),
        _ when type == typeof(int) => Make<int>(member, static (_, _, value) => (int)MathF.Round(value)),
        _ when type == typeof(bool) => Make<bool>(member, static (_, _, value) => value >= 0.5f),
        _ when type == typeof(Vector2) => Make<Vector2>(member, static (old, part, value) => part < 0 ? new(value) : old.WithElement(part, value)),
        _ when type == typeof(Vector3) => Make<Vector3>(member, static (old, part, value) => part < 0 ? new(value) : old.WithElement(part, value)),
        _ when type == typeof(Color) =>
            Make<Color>(member, static (old, part, value) => part < 0 ? new(value, value, value, old.A) : old.ToVector().WithElement(part, value).ToColor()),
        _ => null,
    };

    /// <summary>
    /// The owner type is the one that declares the member, so one Typed class fits components
    /// derived from it.
    /// </summary>
    private static AnimatedMember Make<T>(MemberInfo member, Func<T, int, float, T> change) =>
        (AnimatedMember)Activator.CreateInstance(typeof(Typed<,>).MakeGenericType(member.DeclaringType, typeof(T)), member, change);

    private sealed class Typed<TOwner, T> : AnimatedMember where TOwner : Component
    {
        private readonly Func<TOwner, T> read;
        private readonly Action<TOwner, T> write;
        private readonly Func<T, int, float, T> change;

        /// <summary>
        /// Accessors of a property bind directly to delegates; a field has none, so two small
        /// methods are emitted for it.
        /// </summary>
        public Typed(MemberInfo member, Func<T, int, float, T> change)
        {
            this.change = change;
            if (member is PropertyInfo property)
            {
                read = property.GetMethod.CreateDelegate<Func<TOwner, T>>();
                write = property.SetMethod.CreateDelegate<Action<TOwner, T>>();
                return;
            }
            FieldInfo field = (FieldInfo)member;
            read = Emit<Func<TOwner, T>>(typeof(T), [typeof(TOwner)], code => code.Emit(OpCodes.Ldfld, field));
            write = Emit<Action<TOwner, T>>(null, [typeof(TOwner), typeof(T)], code =>
            {
                code.Emit(OpCodes.Ldarg_1);
                code.Emit(OpCodes.Stfld, field);
            });
        }

        public override void Write(Component owner, int part, float value)
        {
            TOwner typed = (TOwner)owner;
            // The old value is read first because a change to one part must keep the others.
            write(typed, change(read(typed), part, value));
        }

        private static TDelegate Emit<TDelegate>(Type result, Type[] arguments, Action<ILGenerator> body) where TDelegate : Delegate
        {
            // The last argument skips visibility checks, without which private fields could not be
            // reached.
            DynamicMethod method = new("", result, arguments, typeof(TOwner), true);
            ILGenerator code = method.GetILGenerator();
            code.Emit(OpCodes.Ldarg_0);
            body(code);
            code.Emit(OpCodes.Ret);
            return method.CreateDelegate<TDelegate>();
        }
    }
}
