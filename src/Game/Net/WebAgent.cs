using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Engine;
using GalderEvent;

namespace Game;

/// <summary>
/// Carries requests to the game server and raises their replies on the response bus.
/// The transfer runs beside the game; everything else happens on the main thread.
/// </summary>
public partial class WebAgent : SingletonBehaviour<WebAgent>
{
    [Text] const int SignedOut = 81329, SignedInElsewhere = 4;
    const int Attempts = 3, SessionExpired = 9999;

    /// <summary>Seconds after each attempt while there is no line. After the last the player is told at once.</summary>
    static readonly float[] offlinePauses = [3, 7, 0];

    /// <summary>Base address of the game server.</summary>
    public static string url = "http://127.0.0.1:18080/brakka/api/";

    /// <summary>Files of the content server that come as replies too.</summary>
    public static string maintenanceUrl = "http://127.0.0.1:18080/content/maintenance.json", bundle_server_url = "";

    /// <summary>Longest wait for one attempt.</summary>
    internal static TimeSpan Patience = TimeSpan.FromSeconds(15);

    /// <summary>When the game learns how a transfer has ended: as soon as it has, unless a slow line is played.</summary>
    internal static Func<Task, Wait> Arrival = Wait.For;

    /// <summary>
    /// The session is lost, and until the title comes its scene still asks for things. Sent without a session, they would
    /// only tell the player once more.
    /// </summary>
    internal bool IsSignedOut;

    /// <summary>The requests for which the player waits.</summary>
    readonly List<ReqBase> covered = [];

    public static void SendRequest(ReqBase request, ResponseEvent reply)
    {
        if (!Instance.IsSignedOut) Instance.StartRoutine(Instance.Carry(request, reply));
    }

    /// <summary>The overlay stays until the last of the requests under it is through.</summary>
    IEnumerator<Wait> Carry(ReqBase request, ResponseEvent reply)
    {
        if (request.Covered)
        {
            covered.Add(request);
            INetScreen.Current?.ShowConnect(true);
        }
        try
        {
            for (var steps = Exchange(request, reply); steps.MoveNext();) yield return steps.Current;
        }
        finally
        {
            if (covered.Remove(request) && covered.Count == 0) INetScreen.Current?.ShowConnect(false);
        }
    }

    static IEnumerator<Wait> Exchange(ReqBase request, ResponseEvent reply)
    {
        var path = request.Path;
        var body = TextMarks.Unescape(Json.Write(request));
        int session = Session.Number;
        var compose = Letter(request, body);
        for (int attempt = 0; attempt < Attempts; attempt++)
        {
            if (Log.isDebug) Log.Info($"Api({path}) request = {WithoutSecrets(path, body)}");
            var transfer = Task.Run(() => Transfer(compose, reply));
            yield return Arrival(transfer);
            if (session != Session.Number) yield break;

            var (answer, text, fault) = transfer.Result;
            if (answer != null)
            {
                if (Log.isDebug) Log.Info($"Api({path}) Result = {WithoutSecrets(path, text)}");
                Deliver(request, answer, reply);
                yield break;
            }
            Log.Info(fault!.ToString());
            if (fault is JsonException) break;
            Log.Info($"retry {attempt}");
            if (IsOffline(fault!)) yield return Wait.RealSeconds(offlinePauses[attempt]);
            else if (IsBusy(fault!)) yield return Wait.RealSeconds(1);
            if (session != Session.Number) yield break;
        }
        Disconnect();
    }

    static void Deliver(ReqBase request, ResData answer, ResponseEvent reply)
    {
        // an earlier attempt has done it, and its answer was lost
        if (answer.error == SessionExpired && request is ReqAccountLogout) reply.Payload.result = eResult.Success;
        else if (answer.error != 0)
        {
            Logout(TableManager.GetString(answer.error == SessionExpired ? SignedOut : SignedInElsewhere));
            return;
        }
        try { answer.finishDeserialize(); }
        catch (Exception fault)
        {
            // the player's data may be half changed: only a new login sets it right
            Journal.Error($"{reply.GetType().Name}: {fault}");
            Disconnect();
            return;
        }
        reply.Payload.IsToldBySender = request.IsToldBySender;
        bool isHeard = false;
        try
        {
            EventManager.Instance.ExcuteEvent(reply);
            if (!reply.Handled) NetBase.Succeeded(reply.Payload);
            isHeard = true;
        }
        finally
        {
            // who waits goes on after a listener's fault, but not as if all were well
            if (!isHeard) reply.Payload.result = eResult.Failed;
            request.Finish(reply);
        }
    }

    static void Disconnect() => Logout(Device.Language == Language.Korean
        ? "네트워크 연결이 불안정하여,\r\n다시 시작합니다."
        : "To restart due to unstable network connection");

    /// <summary>Ends the session once for all requests that are still on their way.</summary>
    static void Logout(string message)
    {
        Session.End();
        Instance.IsSignedOut = true;
        Instance.covered.Clear();
        INetScreen.Current?.ShowConnect(false);
        INetScreen.Current?.SetLogout(message);
    }

    /// <summary>
    /// Makes the message of each attempt. Address and session are those of this moment: a transfer may begin
    /// much later on a busy machine, and must not travel under the next login.
    /// </summary>
    static Func<HttpRequestMessage> Letter(ReqBase request, string body)
    {
        if (request.Path switch
        {
            "check_maintenance.do" => maintenanceUrl,
            "check_bundle_url.do" => bundle_server_url,
            _ => null,
        } is { } file)
        {
            return () => new(HttpMethod.Get, file);
        }

        var address = url + request.Path;
        var session = Session.accountInfo?.session ?? "";
        string number = Guid.NewGuid().ToString("N"); // by it the server knows a request that it has already carried out
        return () =>
        {
            var message = new HttpRequestMessage(HttpMethod.Post, address);
            message.Headers.Add("exchange", number);
            message.Headers.Add("Accept-Language", CommonUtil.ByLanguage("ko", "en"));
            message.Headers.Add("os", "Android");
            if (request.Envelope != "") message.Headers.Add("QUENVO_APV", request.Envelope);
            if (session != "") message.Headers.Add("session", session);
            message.Content = new ByteArrayContent(Encoding.UTF8.GetBytes(body));
            message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
            return message;
        };
    }

    /// <summary>One attempt: the envelope and its text, or what went wrong.</summary>
    static async Task<(ResData? Answer, string Text, Exception? Fault)> Transfer(Func<HttpRequestMessage> compose, ResponseEvent reply)
    {
        try
        {
            using var message = compose();
            using var patience = new CancellationTokenSource(Patience);
            using var response = await Http.Client.SendAsync(message, patience.Token).ConfigureAwait(false);
            response.EnsureSuccessStatusCode();
            // JSON is UTF-8, whatever the headers say
            using var reader = new StreamReader(await response.Content.ReadAsStreamAsync().ConfigureAwait(false));
            var text = await reader.ReadToEndAsync().ConfigureAwait(false);
            return text == "" ? (null, "", new HttpRequestException("Empty reply")) : (reply.Read(text), text, null);
        }
        catch (Exception fault)
        {
            return (null, "", fault);
        }
    }

    /// <summary>A laptop wakes before its network: nobody knows the server's name yet, or no way leads there.</summary>
    static bool IsOffline(Exception fault) =>
        fault is HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError }
            || fault.InnerException is SocketException
            {
                SocketErrorCode: SocketError.NetworkDown or SocketError.NetworkUnreachable
                    or SocketError.HostDown or SocketError.HostUnreachable,
            };

    /// <summary>A server that is busy, or just beginning, may answer a moment later.</summary>
    static bool IsBusy(Exception fault) => fault is OperationCanceledException
        or HttpRequestException { StatusCode: HttpStatusCode.TooManyRequests }
        or HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError };

    /// <summary>Bodies of the login never reach the log; of others, not what would let a reader log in.</summary>
    static string WithoutSecrets(string path, string body) =>
        path is "account/login.do" or "account/connectAccount.do" ? "..." : Secrets().Replace(body, "$1\"...\"");

    [GeneratedRegex("""("(?:session|account_id|token|onesignal_id|onesignal|pushToken|account_push_token_key)"\s*:\s*)"(?:[^"\\]|\\.)*"?""")]
    private static partial Regex Secrets();
}
