/*
 * Turns a button index into a game mode and keeps the menu's badges in line with the stored data.
 * Refresh reads the events, the castellans and the pond's winner; OnButtonPress opens a page,
 * sends a request or changes the scene, depending on the mode. Derived menus can override the
 * entry to BrakkaRaid and KingOfBrakka.
 */
using Engine;

namespace Game;

/// <summary>
/// The order matters: OnButtonPress casts a button's index to this type, and Refresh uses the
/// values as indices into m_goEvent.
/// </summary>
public enum ELobbyContents { Stage, Summon, Altar, BrakkaRaid, KingOfBrakka, CastleOfCrowd, ManaClanBase, PondOfTheMoon, MAX }

/// <summary>
/// Base of the menus of all game modes. Marks modes with an event, and names the masters of castle and pond.
/// </summary>
public abstract class ModeMenu : UIBase
{
    [Text] const int LayingCards = 5001;

    /// <summary>
    /// Needs at least four nodes, because Refresh accesses indices 0, 2 and 3.
    /// </summary>
    [Linked] Node[] m_goEvent = [];
    [Linked] Node m_goCroudMaster = null!, m_goPondMaster = null!;
    [Linked] Label m_txtMasterName = null!, m_txtPondMasterName = null!;

    protected override EData Shows => EData.Events | EData.Modes;

    protected override void Refresh()
    {
        var events = m_DataManager.GetGameEvent();
        Mark(ELobbyContents.Stage, EEventType.Adventure);
        Mark(ELobbyContents.Altar, EEventType.Altar);
        Mark(ELobbyContents.BrakkaRaid, EEventType.Attack);
        // The last castellan in the list counts. An empty list gives null, which hides the badge.
        ShowName(m_goCroudMaster, m_txtMasterName, m_DataManager.GetCastellanList().LastOrDefault()?.strNickname);
        ShowName(m_goPondMaster, m_txtPondMasterName, m_DataManager.GetPondInfo().strWinnerNickname);

        void Mark(ELobbyContents contents, EEventType type) =>
            m_goEvent[(int)contents].SetActive(events.IsEvent(type));
    }

    protected static void ShowName(Node badge, Label label, string? name)
    {
        badge.SetActive(!string.IsNullOrEmpty(name));
        label.Text = name ?? "";
    }

    /// <summary>
    /// An index without a case, such as that of MAX, does nothing.
    /// </summary>
    public void OnButtonPress(int index)
    {
        switch ((ELobbyContents)index)
        {
            case ELobbyContents.Stage: m_UIManager.ShowUIPage(EUIPage.UIAdventure, stack: true); break;
            case ELobbyContents.Summon: SetSummon(); break;
            // Only sends the request; no page is opened here.
            case ELobbyContents.Altar: m_NetManager.RequestAltarInfo(); break;
            case ELobbyContents.BrakkaRaid: SetBrakkaRaid(); break;
            case ELobbyContents.KingOfBrakka: SetKingOfBrakka(); break;
            case ELobbyContents.CastleOfCrowd: m_UIManager.ShowUIPage(EUIPage.UICastellanOfCroud, stack: true); break;
            case ELobbyContents.ManaClanBase: m_UIManager.ShowUIPage(EUIPage.UIMahaClanMain, stack: true); break;
            case ELobbyContents.PondOfTheMoon: m_UIManager.ShowUIPage(EUIPage.UIPondOfMoonMain, stack: true); break;
        }
    }

    public void SetSummon()
    {
        if (!m_UIManager.CheckScene(eSCENE_TYPE.SUMMON_CARD)) return; // the cover would never go away
        m_UIManager.ChangeScene(eSCENE_TYPE.SUMMON_CARD);
        m_UIManager.GetUI<UIPopupGPSLoading>()!.Open(LayingCards);
    }

    protected virtual void SetKingOfBrakka() => m_UIManager.BrakkaKingToImperialScene(default);
    public virtual void SetBrakkaRaid() => m_UIManager.ChangeScene(eSCENE_TYPE.ATTACK);
}
