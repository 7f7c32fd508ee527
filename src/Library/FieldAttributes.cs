using Game;
namespace Library;

/// <summary>The pattern that a template's text field must match, and a help text for its author.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RegexAttribute(string pattern, string helpMessage) : Attribute
{
    public readonly string pattern = pattern, helpMessage = helpMessage;
}

/// <summary>The limits of a range field of a template.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MinMaxRangeAttribute(float minLimit, float maxLimit) : Attribute
{
    public readonly float minLimit = minLimit, maxLimit = maxLimit;
}
