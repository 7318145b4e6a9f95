using System.Runtime.CompilerServices;
using Engine.Content;

namespace Game.Variables;

/// <summary>Gives code the variables that it shares with content, by the names they have there.</summary>
public static class NamedVariables
{
    /// <param name="name">That of the property which the variable is for, unless said otherwise.</param>
    public static T Find<T>([CallerMemberName] string name = null) where T : BaseVariable =>
        Library.Get<T>(name) ?? throw new InvalidOperationException($"Content lacks the {typeof(T).Name} \"{name}\", which the game needs.");
}
