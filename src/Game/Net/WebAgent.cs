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
/// Sends requests to the game server and raises their replies on the response bus. Transfers run in the background;
/// everything else happens on the main thread.
/// </summary>
public partial class WebAgent : SingletonBehaviour<WebAgent>
{
    [Text] const int SignedOut = 81329, SignedInElsewhere = 4;
    const int MaxAttempts = 3, SessionExpired = 9999;

    /// <summary>
    /// Seconds to wait after each failed attempt while offline. After the last one, the player is notified
    /// immediately.
    /// </summary>
    static readonly float[] offlineRetryDelays = [3, 7, 0];

    /// <summary>Base address of the game server.</summary>
    public static string url = "http://127.0.0.1:18080/brakka/api/";

    /// <summary>Addresses of files on the content server that are requested like operations.</summary>
    public static string maintenanceUrl = "http://127.0.0.1:18080/content/maintenance.json", bundle_server_url = "";

    /// <summary>Timeout of one attempt.</summary>
    internal static TimeSpan Timeout = TimeSpan.FromSeconds(15);

    /// <summary>Returns what to wait for until a transfer has ended. Tests replace it to delay replies.</summary>
    internal static Func<Task, Wait> WaitForTransfer = Wait.For;

    /// <summary>
    /// True from the loss of the session until the loading scene starts. Requests that the old scene still makes are
    /// dropped: without a session, they would only notify the player again.
    /// </summary>
    internal bool IsSignedOut;

    /// <summary>Pending requests that block the player's input.</summary>
    readonly List<ReqBase> blockingRequests = [];

    public static void SendRequest(ReqBase request, ResponseEvent reply)
    {
        if (!Instance.IsSignedOut) Instance.StartRoutine(Instance.SendWithOverlay(request, reply));
    }

    /// <summary>Sends a request. The connecting overlay stays until the last blocking request has ended.</summary>
    IEnumerator<Wait> SendWithOverlay(ReqBase request, ResponseEvent reply)
    {
        if (request.BlocksInput)
        {
            blockingRequests.Add(request);
            INetScreen.Current?.ShowConnect(true);
        }
        try
        {
            for (var steps = Exchange(request, reply); steps.MoveNext();) yield return steps.Current;
        }
        finally
        {
            if (blockingRequests.Remove(request) && blockingRequests.Count == 0)
                INetScreen.Current?.ShowConnect(false);
        }
    }

    static IEnumerator<Wait> Exchange(ReqBase request, ResponseEvent reply)
    {
        var path = request.Path;
        var body = TextMarks.Unescape(Json.Write(request)); // names from replies are escaped for labels
        int session = Session.Number;
        var createMessage = CreateMessageFactory(request, body);
        for (int attempt = 0; attempt < MaxAttempts; attempt++)
        {
            if (Log.isDebug) Log.Info($"Api({path}) request = {WithoutSecrets(path, body)}");
            var transfer = Task.Run(() => Transfer(createMessage, reply));
            yield return WaitForTransfer(transfer);
            if (session != Session.Number) yield break;

            var (envelope, text, exception) = transfer.Result;
            if (envelope != null)
            {
                if (Log.isDebug) Log.Info($"Api({path}) Result = {WithoutSecrets(path, text)}");
                Deliver(request, envelope, reply);
                yield break;
            }
            Log.Info(exception!.ToString());
            if (exception is JsonException) break;
            Log.Info($"retry {attempt}");
            if (IsOffline(exception!)) yield return Wait.RealSeconds(offlineRetryDelays[attempt]);
            else if (IsBusy(exception!)) yield return Wait.RealSeconds(1);
            if (session != Session.Number) yield break;
        }
        Disconnect();
    }

    static void Deliver(ReqBase request, ResData envelope, ResponseEvent reply)
    {
        // an earlier attempt has logged out, but its reply was lost
        if (envelope.error == SessionExpired && request is ReqAccountLogout) reply.Payload.result = eResult.Success;
        else if (envelope.error != 0)
        {
            Logout(TableManager.GetString(envelope.error == SessionExpired ? SignedOut : SignedInElsewhere));
            return;
        }
        try { envelope.finishDeserialize(); }
        catch (Exception exception)
        {
            // the player's data may be updated only in part, which only a new login can fix
            Logger.Error($"{reply.GetType().Name}: {exception}");
            Disconnect();
            return;
        }
        reply.Payload.SenderReportsResult = request.SenderReportsResult;
        bool isHandled = false;
        try
        {
            EventManager.Instance.ExcuteEvent(reply);
            if (!reply.Handled) NetBase.Succeeded(reply.Payload); // shows a failure
            isHandled = true;
        }
        finally
        {
            // a coroutine that waits for the request continues even if a listener has failed, but sees no success
            if (!isHandled) reply.Payload.result = eResult.Failed;
            request.Finish(reply);
        }
    }

    static void Disconnect() => Logout(Device.Language == Language.Korean
        ? "네트워크 연결이 불안정하여,\r\n다시 시작합니다."
        : "To restart due to unstable network connection");

    /// <summary>
    /// Ends the session and tells the player. This happens only once, because all other pending requests are dropped.
    /// </summary>
    static void Logout(string message)
    {
        Session.End();
        Instance.IsSignedOut = true;
        Instance.blockingRequests.Clear();
        INetScreen.Current?.ShowConnect(false);
        INetScreen.Current?.SetLogout(message);
    }

    /// <summary>
    /// Returns a function that creates the HTTP message for each attempt. Address and session are fixed now: on a busy
    /// machine, a transfer may start much later, and must not use the next login.
    /// </summary>
    static Func<HttpRequestMessage> CreateMessageFactory(ReqBase request, string body)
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
        // by this key, the server recognises a request that it has already processed
        string idempotencyKey = Guid.NewGuid().ToString("N");
        return () =>
        {
            var message = new HttpRequestMessage(HttpMethod.Post, address);
            message.Headers.Add("exchange", idempotencyKey);
            message.Headers.Add("Accept-Language", CommonUtil.ByLanguage("ko", "en"));
            message.Headers.Add("os", "Android");
            if (request.EnvelopeCodes != "") message.Headers.Add("QUENVO_APV", request.EnvelopeCodes);
            if (session != "") message.Headers.Add("session", session);
            message.Content = new ByteArrayContent(Encoding.UTF8.GetBytes(body));
            message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
            return message;
        };
    }

    /// <summary>Makes one attempt. Returns the envelope and its text, or the exception.</summary>
    static async Task<(ResData? Envelope, string Text, Exception? Exception)> Transfer(
        Func<HttpRequestMessage> createMessage, ResponseEvent reply)
    {
        try
        {
            using var message = createMessage();
            using var timeout = new CancellationTokenSource(Timeout);
            using var response = await Http.Client.SendAsync(message, timeout.Token).ConfigureAwait(false);
            response.EnsureSuccessStatusCode();
            // JSON is UTF-8, whatever the headers say
            using var reader = new StreamReader(await response.Content.ReadAsStreamAsync().ConfigureAwait(false));
            var text = await reader.ReadToEndAsync().ConfigureAwait(false);
            return text == "" ? (null, "", new HttpRequestException("Empty reply")) : (reply.Read(text), text, null);
        }
        catch (Exception exception)
        {
            return (null, "", exception);
        }
    }

    /// <summary>
    /// True if there is no network, for example just after a laptop has woken up: the server's name cannot be
    /// resolved, or the server cannot be reached.
    /// </summary>
    static bool IsOffline(Exception exception) =>
        exception is HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError }
            || exception.InnerException is SocketException
            {
                SocketErrorCode: SocketError.NetworkDown or SocketError.NetworkUnreachable
                    or SocketError.HostDown or SocketError.HostUnreachable,
            };

    /// <summary>True if another attempt may succeed soon, because the server is busy or just starting.</summary>
    static bool IsBusy(Exception exception) => exception is OperationCanceledException
        or HttpRequestException { StatusCode: HttpStatusCode.TooManyRequests }
        or HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError };

    /// <summary>
    /// Removes everything from a body that would let a reader of the log log in; for login requests, the whole body.
    /// </summary>
    static string WithoutSecrets(string path, string body) =>
        path is "account/login.do" or "account/connectAccount.do" ? "..." : Secrets().Replace(body, "$1\"...\"");

    [GeneratedRegex("""("(?:session|account_id|token|onesignal_id|onesignal|pushToken|account_push_token_key)"\s*:\s*)"(?:[^"\\]|\\.)*"?""")]
    private static partial Regex Secrets();
}
