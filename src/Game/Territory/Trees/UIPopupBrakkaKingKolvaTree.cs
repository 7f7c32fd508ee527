using Engine;

namespace Game;

/// <summary>Shows an area's owner, tree or tower, and guards: for a challenge, or after taking the area.</summary>
public class UIPopupBrakkaKingKolvaTree : FieldPopup
{
    [Text] const int YourTree = 81105, ToTheMap = 81344, Fight = 81342, WinTheTree = 81343, AskMap = 81196;
    [Text] const int LessonHill = 81264, Dorud = 81259;
    [Text] const int YourTower = 105005, WinTheTower = 105006, SeedsHeld = 105007, WinTheDarkTree = 105008;
    [Text] const int ComeBackLater = 81033;

    [Linked] Label _txtCaption = null!, _txtUserLv = null!, _txtUserName = null!, _txtMsg = null!;
    [Linked] Label _txtButtonName = null!, _txtSeeds = null!;
    [Linked] Standee _holder = null!;
    [Linked] TreeFigure _tree = null!;
    [Linked] BrakkaUserDeckInfo _deck = null!;
    [Linked] Node _goSeeds = null!, _goBattle = null!;

    bool _isBattleButton;

    public static UIPopupBrakkaKingKolvaTree Page => UIManager.Instance.GetUI<UIPopupBrakkaKingKolvaTree>()!;

    /// <summary>Opens it for the area that the player has just taken.</summary>
    public void Init_Own()
    {
        var me = m_DataManager.GetAccount();
        var owner = ZoneOwner.Here;
        Open(Field.fieldZoneName, me.ePlayerType, me.nLevel, me.strNickname, owner.SeatModel,
            owner.IsPrivate ? YourTree : YourTower, ToTheMap, owner.Seat);
        _deck.Init(m_DataManager.GetBrakkaDeck() ?? new());
    }

    /// <summary>Opens it for a challenge. If there is no deck, Diri guards the area.</summary>
    public void Init(AccountKingDeckVO? kingDeck)
    {
        var owner = ZoneOwner.Here;
        int message = !owner.IsPrivate ? WinTheTower
            : kingDeck is null ? WinTheDarkTree
            : Field.IsSeatHidden ? ComeBackLater : WinTheTree;
        Open(Field.fieldZoneName, kingDeck is null ? EPlayerType.Diri : (EPlayerType)owner.Avatar, owner.Level,
            owner.Name, owner.SeatModel, message, Fight, owner.Seat);
        if (kingDeck is not null) _deck.Init(kingDeck);
        else _deck.Init(Field.diriAIDeckVO.Count > 0 ? Field.diriAIDeckVO : Field.diriUserDeckVO);
        _isBattleButton = true;
        bool mayFight = message != ComeBackLater;
        _goBattle.SetActive(mayFight);
        _txtSeeds.Text = CommonUtil.Format(SeedsHeld, Challenge.Seeds);
        _goSeeds.SetActive(owner.IsPrivate && mayFight);
    }

    /// <summary>Opens it for the lesson, which handles the buttons itself.</summary>
    /// <param name="isDiri">True for the rival's tree, false for the player's own.</param>
    public void Init_Tutorial(bool isDiri)
    {
        var me = m_DataManager.GetAccount();
        string zone = TableManager.GetString(LessonHill);
        string rival = TableManager.GetString(Dorud);
        if (isDiri) Open(zone, EPlayerType.Dorud, 0, rival, KolvaTree.Dark, WinTheDarkTree, Fight);
        else Open(zone, me.ePlayerType, 1, me.strNickname, KolvaTree.Green, YourTree, ToTheMap);
        _deck.Init_Toutorial(isDiri);
    }

    /// <param name="model">The model of the tree or tower.</param>
    void Open(string zone, EPlayerType owner, int level, string name, string model, int message, int button,
        long treeSid = 0)
    {
        _txtCaption.Text = zone;
        _txtUserLv.Text = NumberFormat.Level(level);
        _txtUserName.Text = name;
        _txtMsg.Text = CommonUtil.Format(message, _txtUserName.Text);
        _txtButtonName.Text = TableManager.GetString(button);
        _txtCaption.MayCut = true; // a player may have chosen the name
        _txtUserLv.Node.SetActive(level > 0);
        _holder.Show(CommonUtil.GetModel(owner));
        _tree.Show(model, treeSid);
        _goSeeds.SetActive(false);
        Show(true);
    }

    public void Click_Battle()
    {
        if (!_isBattleButton) Field.AskToLeave(AskMap, ButtonWords.ToTheMap, UIAttackInven.GoToMap);
        else
        {
            Show(false);
            Challenge.Begin();
        }
    }

    public void Click_Close() => Show(false);
}
