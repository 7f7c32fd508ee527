namespace Game;

/// <summary>Where replies put what they say about the player.</summary>
public interface IEnvelopeSink
{
    /// <summary>The player's data store, unless something else stands in for it.</summary>
    static IEnvelopeSink? Current { get => field ?? DataManager.Instance; set; }

    void SetCurrentTime(string time);
    void SetBananaCheckTime(string start);
    void SetAltarTicketCheckTime(string start);
    void SetStaminaCheckTime(string start);
    void SetDayRemainTime(long milliseconds);
    void UpdateGoods(List<AccountGoodsVO> goods);
    void SetRefreshType(ERefreshType type, long counter);
    void UpdateShopRating(int rating);
    void InitRorazDeck(List<AccountDeckVO> decks);
    void InitInventory(ResInvenGetListAll inventory);
    void AddInvenItem(AccountInventoryVO item);
    void AddInvenRoraz(AccountInventoryRorazVO roraz);
}

/// <summary>What the server client shows the player.</summary>
public interface INetScreen
{
    /// <summary>The user interface, once it is there.</summary>
    static INetScreen? Current { get; set; }

    /// <summary>A lobby tutorial is running.</summary>
    bool Tutorial { get; }

    void ShowConnect(bool active);
    void ShowError(string text);
    void SetSystemCheck(bool check, string title, string message);

    /// <summary>Tells the player why the session ended and leads back to the loading scene.</summary>
    void SetLogout(string message);
}

/// <summary>Lists that the client fetches again when the server's counter for them changes.</summary>
public enum ERefreshType { MAIL, EVENT, DIC_RORAZ, ACHIEVEMENT, FRIEND, ALL }
