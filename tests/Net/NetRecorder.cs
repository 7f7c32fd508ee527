/*
 * Stands in for both the data store and the screen that replies act on, turning each recorded call
 * into a short text such as "item 8". Creating one makes it the current sink and screen, and
 * disposing it clears both. These two slots are static, so only the latest recorder receives calls
 * and a test must dispose its own.
 */
using Game;

namespace Tests;

/// <summary>Records, in order, which data the replies change and what is shown to the player.</summary>
public sealed class NetRecorder : IEnvelopeSink, INetScreen, IDisposable
{
    /// <summary>
    /// Tests may append entries of their own, to check their order among the recorded ones.
    /// </summary>
    public List<string> Calls { get; } = [];
    /// <summary>
    /// Set by a test to pretend that a tutorial is running.
    /// </summary>
    public bool Tutorial { get; set; }

    public NetRecorder()
    {
        IEnvelopeSink.Current = this;
        INetScreen.Current = this;
    }

    public void Dispose()
    {
        IEnvelopeSink.Current = null;
        INetScreen.Current = null;
    }

    public void SetCurrentTime(string time) => Calls.Add("time " + time);
    public void SetBananaCheckTime(string start) => Calls.Add("banana " + start);
    public void SetAltarTicketCheckTime(string start) => Calls.Add("ticket " + start);
    public void SetStaminaCheckTime(string start) => Calls.Add("stamina " + start);
    public void SetDayRemainTime(long milliseconds) => Calls.Add($"day {milliseconds}");
    public void UpdateGoods(List<AccountGoodsVO> goods) => Calls.Add($"goods {goods.Count}");
    public void SetRefreshType(ERefreshType type, long counter) => Calls.Add($"{type} {counter}");
    public void UpdateShopRating(int rating) => Calls.Add($"rating {rating}");
    public void InitRorazDeck(List<AccountDeckVO> decks) => Calls.Add($"decks {decks.Count}");
    public void InitInventory(ResInvenGetListAll inventory) => Calls.Add($"inventory {inventory.roraz_list.Count}");
    public void AddInvenItem(AccountInventoryVO item) => Calls.Add($"item {item.sid}");
    public void AddInvenRoraz(AccountInventoryRorazVO roraz) => Calls.Add($"roraz {roraz.sid}");

    /// <summary>
    /// Leaves no entry, so expected lists need not mention the connection display.
    /// </summary>
    public void ShowConnect(bool active) { }
    public void ShowError(string text) => Calls.Add("error " + text);
    /// <summary>
    /// Only a check that is switched on is recorded; switching it off leaves no trace.
    /// </summary>
    public void SetSystemCheck(bool check, string title, string message) { if (check) Calls.Add($"notice {title}: {message}"); }
    public void SetLogout(string message) => Calls.Add("logout " + message);
}
