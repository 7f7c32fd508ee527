/*
 * Walks a reply recursively through its public fields, single records and lists alike, using
 * reflection whose findings are cached by type.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using Game;

namespace Server;

/// <summary>Marks a reply and all records in it as successful, where the operation has not said otherwise.</summary>
static class Approval
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> nested = new();

    public static void Give(ResBase reply)
    {
        // Failed counts as "not set"; any other result is kept.
        if (reply.result == eResult.Failed) reply.result = eResult.Success;
        foreach (var field in nested.GetOrAdd(reply.GetType(), Nested))
            switch (field.GetValue(reply))
            {
                case ResBase record: Give(record); break;
                case IList list: foreach (ResBase record in list) Give(record); break;
            }
    }

    /// <summary>
    /// Generic fields are judged by their first type argument, so a list of records qualifies.
    /// </summary>
    static FieldInfo[] Nested(Type type) =>
        [.. type.GetFields().Where(field => (field.FieldType.IsGenericType ? field.FieldType.GetGenericArguments()[0] : field.FieldType).IsAssignableTo(typeof(ResBase)))];
}
