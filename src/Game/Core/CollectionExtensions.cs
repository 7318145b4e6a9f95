/*
 * Lets callers test for null and for emptiness in one call.
 */
using System.Collections;

namespace Game.Core;

public static class CollectionExtensions
{
    public static bool IsNullOrEmpty(this ICollection collection) => collection is null || collection.Count == 0;
}
