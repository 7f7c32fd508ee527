namespace Game;

/// <summary>Receives the player's data from the envelopes of replies.</summary>
public interface IEnvelopeSink
{
    /// <summary>The player's data store, unless it has been replaced.</summary>
    static IEnvelopeSink? Current { get => field ?? DataManager.Instance; set; }

    void SetCurrentTime(string time);
    void SetBananaCheckTime(string start);
    void SetAltarTicketCheckTime(string start);
    /// <summary>Sets since when the field's water has been regenerating.</summary>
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

/// <summary>The parts of the user interface that the network code uses.</summary>
public interface INetScreen
{
    /// <summary>The user interface; null until it exists.</summary>
    static INetScreen? Current { get; set; }

    /// <summary>True while a lesson is running, in any scene.</summary>
    bool Tutorial { get; }

    void ShowConnect(bool active);
    void ShowError(string text);
    void SetSystemCheck(bool check, string title, string message);

    /// <summary>Tells the player why the session has ended, and leads back to the loading scene.</summary>
    void SetLogout(string message);
}

/// <summary>Lists whose changes the server counts. A new count means that the client's copy is out of date.</summary>
public enum ERefreshType { MAIL, EVENT, DIC_RORAZ, ACHIEVEMENT, FRIEND, ALL }
