using Game;
namespace Library;

/// <summary>The pattern for a template's text field, and a help text for its author. Nothing checks it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RegexAttribute(string pattern, string helpMessage) : Attribute
{
    public readonly string pattern = pattern, helpMessage = helpMessage;
}

/// <summary>The limits for a range field of a template. Nothing checks them.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MinMaxRangeAttribute(float minLimit, float maxLimit) : Attribute
{
    public readonly float minLimit = minLimit, maxLimit = maxLimit;
}
