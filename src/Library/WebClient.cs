/*
 * Collects text and binary fields and sends them as one multipart form. The RequestData overloads
 * lead to the one that takes the user number as a string; it builds the form at once, so later
 * changes to the fields do not affect a request already started. A routine then runs Exchange in a
 * task, waits for it and passes the outcome to Deliver, which chooses the callbacks. A failed post
 * reaches Deliver as a null result with a message, not as an exception.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Engine;
using Game;

namespace QizoUtilities;

/// <summary>Posts forms to the web agent, with encrypted ids of the client and the request.</summary>
public sealed class WebClient : SingletonBehaviour<WebClient>
{
    /// <summary>Called with true when a request starts, and with false when it has ended.</summary>
    public static Action<bool>? eventWebRequestShowLoading;
    /// <summary>
    /// Called with the reply's dictionary just before the request's own success callback, and only
    /// if the reply's error is 0 or NoResult.
    /// </summary>
    public static Action<IDictionary<string, JsonNode?>>? eventWebRequestSuccess;
    /// <summary>Called with the request's id and the posted form if no valid reply arrives.</summary>
    public static Action<string, byte[]>? eventWebRequestFailed;

    /// <summary>
    /// Keys must be new: Add throws on one that is still there from an earlier request.
    /// </summary>
    readonly Dictionary<string, string> field_string = [];
    readonly Dictionary<string, byte[]> field_binary = [];

    // Fields are sent with every request until ClearField is called.

    public void AddFieldData(string key, string value)
    {
        if (string.IsNullOrEmpty(key)) Logger.Error("AddFieldData Error : no key");
        else if (string.IsNullOrEmpty(value)) Logger.Error("AddFieldData Error : no value , key=" + key);
        else field_string.Add(key, value);
    }

    public void AddBinaryData(string key, byte[]? value)
    {
        // Only null is refused; an empty array is sent as an empty part.
        if (string.IsNullOrEmpty(key)) Logger.Error("AddFieldData Error : no key");
        else if (value is null) Logger.Error("AddFieldData Error : no value");
        else field_binary.Add(key, value);
    }

    public void ClearField()
    {
        field_string.Clear();
        field_binary.Clear();
    }

    public void RequestData(string reqid, WebClientDelegate<IResult>? success = null, WebClientErrorDelegate? failure = null) =>
        RequestData(reqid, GameUtils.GetUniqueID(), success, failure);

    /// <summary>
    /// Numbers of 0 or less become "", which the next overload rejects: nothing is sent, and
    /// neither callback runs.
    /// </summary>
    public void RequestData(string reqid, int userno, WebClientDelegate<IResult>? success, WebClientErrorDelegate? failure) =>
        RequestData(reqid, userno > 0 ? userno.ToString(CultureInfo.InvariantCulture) : "", success, failure);

    public void RequestData(string reqid, string userno, WebClientDelegate<IResult>? success, WebClientErrorDelegate? failure)
    {
        if (string.IsNullOrEmpty(userno)) Logger.Error("RequestData() Invalid Userno : " + userno);
        else StartRoutine(Request(reqid, Form(reqid, userno), success, failure));
    }

    MultipartFormDataContent Form(string reqid, string client)
    {
        // Read once, so that both ids carry the same time: client 42 and request "a" at time 1000
        // give "42:1000" and "a:1000" before encryption.
        int time = GameUtils.GetCurrentTimestamp();
        var form = new MultipartFormDataContent
        {
            { new StringContent(AES.EncryptString($"{client}:{time}")), "clientid" },
            { new StringContent(AES.EncryptString($"{reqid}:{time}")), "requestid" },
        };
        foreach (var (key, value) in field_string) form.Add(new StringContent(value), key);
        // The second key is the part's file name.
        foreach (var (key, value) in field_binary) form.Add(new ByteArrayContent(value), key, key);
        return form;
    }

    static IEnumerator<Wait> Request(string reqid, HttpContent form, WebClientDelegate<IResult>? success, WebClientErrorDelegate? failure)
    {
        Log.Info("reqid " + reqid);
        eventWebRequestShowLoading?.Invoke(true);
        var exchange = Task.Run(() => Exchange(form));
        yield return Wait.For(exchange);
        // The finally reports the end of loading even if a callback throws.
        try { Deliver(reqid, exchange.Result, success, failure); }
        finally { eventWebRequestShowLoading?.Invoke(false); }
    }

    static void Deliver(string reqid, (byte[] Posted, ResultBase? Result, string Error) outcome,
        WebClientDelegate<IResult>? success, WebClientErrorDelegate? failure)
    {
        var (posted, result, error) = outcome;
        // Null means that no usable reply came. A reply with another error code is only logged.
        if (result is null)
        {
            Logger.Error($"Error : {reqid} - {error}");
            eventWebRequestFailed?.Invoke(reqid, posted);
            failure?.Invoke(new(reqid, error));
        }
        else if (result.Error is not (0 or ResultBase.NoResult)) Logger.Error($"Error : {reqid} - {result.Error}");
        else
        {
            eventWebRequestSuccess?.Invoke(result.ResultDictionary);
            success?.Invoke(result);
        }
    }

    /// <summary>Posts a form. Returns its bytes and either the reply or an error message.</summary>
    static async Task<(byte[] Posted, ResultBase? Result, string Error)> Exchange(HttpContent form)
    {
        // Reading first buffers the form, so that it can still be posted and its bytes are there
        // for the failure event.
        var posted = await form.ReadAsByteArrayAsync();
        try
        {
            using var response = await Http.Client.PostAsync(ServerInfo.Instance.webagent_url, form);
            // A status outside 2xx throws here and so ends in the catch, like a lost connection.
            return (posted, new(await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync()), "");
        }
        catch (Exception error)
        {
            return (posted, null, error.Message);
        }
    }
}
