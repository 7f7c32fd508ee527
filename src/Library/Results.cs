/*
 * Parses a JSON reply into an error code and a dictionary of results, and declares the callback
 * types that carry a result or an error.
 */
using Engine;
using System.Globalization;
using System.Text.Json.Nodes;

namespace QizoUtilities;

public delegate void WebClientDelegate<T>(T result);
public delegate void WebClientErrorDelegate(ResultError error);

public interface IResult
{
    int Error { get; }
    IDictionary<string, JsonNode?> ResultDictionary { get; }
    string RawResult { get; }
}

/// <summary>A reply of the web agent: its "result", and its "error" when there is one.</summary>
public sealed class ResultBase : IResult
{
    public const int NoResult = -1;

    public int Error { get; }
    public IDictionary<string, JsonNode?> ResultDictionary { get; } = new JsonObject();
    public string RawResult { get; }

    public ResultBase(JsonNode node) : this(node.ToJsonString()) { }

    public ResultBase(string text)
    {
        RawResult = text;
        var reply = JsonNode.Parse(text)!.AsObject();
        // Accepts a number or a numeric string and cuts off decimals: "3.0" gives 3. A JSON null
        // counts as absent.
        if (reply["error"] is { } error) Error = (int)double.Parse(error.ToString(), CultureInfo.InvariantCulture);
        if (reply["result"] is { } result) { ResultDictionary = result.AsObject(); return; }
        Logger.Error("HAS NO RESULT FIELD");
        // An error code from the reply is kept: {"error":5} stays 5, while {} or {"error":0}
        // becomes -1.
        if (Error == 0) Error = NoResult;
    }
}

public sealed record ResultError(string RequestID, string WebErrorMessage);
