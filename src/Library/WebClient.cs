using System.Globalization;
using System.Text.Json.Nodes;
using Engine;
using Game;

namespace QizoUtilities;

/// <summary>Posts forms to the web agent, with an enciphered sender and request.</summary>
public sealed class WebClient : SingletonBehaviour<WebClient>
{
    /// <summary>True when a request starts, false when it has ended.</summary>
    public static Action<bool>? eventWebRequestShowLoading;
    public static Action<IDictionary<string, JsonNode?>>? eventWebRequestSuccess;
    /// <summary>Takes the request and the form that was posted.</summary>
    public static Action<string, byte[]>? eventWebRequestFailed;

    readonly Dictionary<string, string> field_string = [];
    readonly Dictionary<string, byte[]> field_binary = [];

    // Fields go with every request until they are cleared.

    public void AddFieldData(string key, string value)
    {
        if (string.IsNullOrEmpty(key)) Journal.Error("AddFieldData Error : no key");
        else if (string.IsNullOrEmpty(value)) Journal.Error("AddFieldData Error : no value , key=" + key);
        else field_string.Add(key, value);
    }

    public void AddBinaryData(string key, byte[]? value)
    {
        if (string.IsNullOrEmpty(key)) Journal.Error("AddFieldData Error : no key");
        else if (value is null) Journal.Error("AddFieldData Error : no value");
        else field_binary.Add(key, value);
    }

    public void ClearField()
    {
        field_string.Clear();
        field_binary.Clear();
    }

    public void RequestData(string reqid, WebClientDelegate<IResult>? success = null, WebClientErrorDelegate? failure = null) =>
        RequestData(reqid, GameUtils.GetUniqueID(), success, failure);

    public void RequestData(string reqid, int userno, WebClientDelegate<IResult>? success, WebClientErrorDelegate? failure) =>
        RequestData(reqid, userno > 0 ? userno.ToString(CultureInfo.InvariantCulture) : "", success, failure);

    public void RequestData(string reqid, string userno, WebClientDelegate<IResult>? success, WebClientErrorDelegate? failure)
    {
        if (string.IsNullOrEmpty(userno)) Journal.Error("RequestData() Invalid Userno : " + userno);
        else StartRoutine(Request(reqid, Form(reqid, userno), success, failure));
    }

    MultipartFormDataContent Form(string reqid, string client)
    {
        int time = GameUtils.GetCurrentTimestamp();
        var form = new MultipartFormDataContent
        {
            { new StringContent(AES.EncryptString($"{client}:{time}")), "clientid" },
            { new StringContent(AES.EncryptString($"{reqid}:{time}")), "requestid" },
        };
        foreach (var (key, value) in field_string) form.Add(new StringContent(value), key);
        foreach (var (key, value) in field_binary) form.Add(new ByteArrayContent(value), key, key);
        return form;
    }

    static IEnumerator<Wait> Request(string reqid, HttpContent form, WebClientDelegate<IResult>? success, WebClientErrorDelegate? failure)
    {
        Log.Info("reqid " + reqid);
        eventWebRequestShowLoading?.Invoke(true);
        var exchange = Task.Run(() => Exchange(form));
        yield return Wait.For(exchange);
        try { Deliver(reqid, exchange.Result, success, failure); }
        finally { eventWebRequestShowLoading?.Invoke(false); }
    }

    static void Deliver(string reqid, (byte[] Posted, ResultBase? Result, string Fault) outcome,
        WebClientDelegate<IResult>? success, WebClientErrorDelegate? failure)
    {
        var (posted, result, fault) = outcome;
        if (result is null)
        {
            Journal.Error($"Error : {reqid} - {fault}");
            eventWebRequestFailed?.Invoke(reqid, posted);
            failure?.Invoke(new(reqid, fault));
        }
        else if (result.Error is not (0 or ResultBase.NoResult)) Journal.Error($"Error : {reqid} - {result.Error}");
        else
        {
            eventWebRequestSuccess?.Invoke(result.ResultDictionary);
            success?.Invoke(result);
        }
    }

    /// <summary>The posted form, and its reply or what went wrong.</summary>
    static async Task<(byte[] Posted, ResultBase? Result, string Fault)> Exchange(HttpContent form)
    {
        var posted = await form.ReadAsByteArrayAsync();
        try
        {
            using var response = await Http.Client.PostAsync(ServerInfo.Instance.webagent_url, form);
            return (posted, new(await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync()), "");
        }
        catch (Exception error)
        {
            return (posted, null, error.Message);
        }
    }
}
