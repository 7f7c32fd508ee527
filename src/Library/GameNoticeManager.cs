/*
 * Holds the server's notices in memory and keeps two facts about each on the device: the next time
 * to show it and whether to show it again. A TBNotice reads those from Prefs when it is built and
 * writes them back through its own methods. The manager finds notices by id, and its two
 * coroutines fill in the image files afterwards.
 */
using System.Text.Json.Nodes;
using Engine;
using Game;

namespace Library;

/// <summary>A notice from the server, and whether this device should show it again.</summary>
public sealed class TBNotice
{
    const string processKey = "{session}";

    public int id { get; set; }
    public string notice_title { get; set; }
    public string notice_desc { get; set; }
    public string? banner_url { get; set; }
    public string? image_url { get; set; }
    public string open_url { get; set; }
    public int is_popup { get; set; }
    public int next_notice_time { get; private set; }
    public bool show_again { get; private set; }
    /// <summary>Files with the two images; empty until they have been loaded.</summary>
    public string texture_banner { get; internal set; } = "";
    public string texture_image { get; internal set; } = "";

    /// <summary>
    /// The last part of the address in lower case, so "img/Sale.PNG" gives "sale.png"; empty
    /// without an address.
    /// </summary>
    public string name_banner => banner_url?.Split('/')[^1].ToLowerInvariant() ?? "";

    /// <summary>
    /// The id and is_popup must be numbers or numeric text, since a null or other text makes the
    /// parsing throw.
    /// </summary>
    public TBNotice(IDictionary<string, JsonNode?> row)
    {
        // Must come before the Prefs reads below, because both keys contain the id.
        id = row.Number(nameof(id));
        notice_title = row.Text(nameof(notice_title));
        notice_desc = row.Text(nameof(notice_desc));
        banner_url = row[nameof(banner_url)]?.ToString();
        image_url = row[nameof(image_url)]?.ToString();
        // The session is inserted once, here. A notice built before login keeps the placeholder in
        // its address.
        open_url = OpenUrl_SessionKey(row.Text(nameof(open_url)));
        is_popup = row.Number(nameof(is_popup));
        next_notice_time = Prefs.GetInt(NextTimeKey);
        // The default of 1 means that a notice without a stored choice is shown.
        show_again = Prefs.GetInt(ShowAgainKey, 1) == 1;
    }

    string NextTimeKey => $"NOTICE_{id}";
    string ShowAgainKey => $"NOTICE_SHOWAGAIN_{id}";

    /// <summary>Replaces "{session}" in an address with the session of the logged-in player.</summary>
    public static string OpenUrl_SessionKey(string url) =>
        Session.isLogin ? url.Replace(processKey, Uri.EscapeDataString(Session.accountInfo!.session)) : url;

    public void UpdateNextNoticetime(int time)
    {
        next_notice_time = time;
        Prefs.Set(NextTimeKey, time);
    }

    public void SetShowAgain(bool showAgain)
    {
        show_again = showAgain;
        Prefs.Set(ShowAgainKey, showAgain ? 1 : 0);
    }
}

/// <summary>The notices from the server, in the order in which they were added.</summary>
public sealed class GameNoticeManager : SingletonBehaviour<GameNoticeManager>
{
    readonly List<TBNotice> noticeList = [];

    public void AddNotice(TBNotice notice) => noticeList.Add(notice);
    /// <summary>
    /// Returns a copy, so callers can loop over it while the list changes.
    /// </summary>
    public TBNotice[] GetNotice() => [.. noticeList];
    public void RemoveNoticeAll() => noticeList.Clear();

    /// <summary>Replaces all notices with the same id.</summary>
    public void SetNoticeID(TBNotice notice)
    {
        // Runs on after a match because AddNotice allows duplicate ids. An unknown id changes
        // nothing and isn't added.
        for (int i = 0; i < noticeList.Count; i++) if (noticeList[i].id == notice.id) noticeList[i] = notice;
    }

    public TBNotice? GetNoticeID(int id) => noticeList.Find(notice => notice.id == id);
    public void SetShowAgain(int id, bool showAgain) => GetNoticeID(id)?.SetShowAgain(showAgain);

    public IEnumerator<Wait> AddNoticeBanner(TBNotice notice) =>
        Load(notice.banner_url, file => notice.texture_banner = file);
    public IEnumerator<Wait> AddNoticeImage(TBNotice notice) =>
        Load(notice.image_url, file => notice.texture_image = file);

    /// <summary>
    /// A notice without an address ends at once and keeps its empty file name. Otherwise the
    /// callback stores the result only after the wait, so the coroutine must be run to its end.
    /// </summary>
    static IEnumerator<Wait> Load(string? address, Action<string> onLoaded)
    {
        if (address is null) yield break;
        var download = PictureCache.Load(address);
        yield return Wait.For(download);
        onLoaded(download.Result);
    }
}
