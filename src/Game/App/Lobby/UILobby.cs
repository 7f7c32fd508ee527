using System.Numerics;
using Engine;

namespace Game;

public enum ELobbyContents { Stage, Summon, Altar, BrakkaRaid, KingOfBrakka, CastleOfCrowd, ManaClanBase, PondOfTheMoon, MAX }

/// <summary>The lobby itself: the way to every mode, over the hill with the player's creatures.</summary>
public class UILobby : UIBase, IPointerTarget
{
    [Text] const int StartingCamera = 5001;
    const string IconEffect = "ef_lobby_icons";

    /// <summary>Where the hill is looked at from, for each mode.</summary>
    static readonly float[] m_ScrollValue = [0.41f, 0.86f, 0.56f, 0.25f, 0, 0.24f, 0.64f, 0.76f];

    [Linked] Node[] m_goEvent = [];
    [Linked] Node m_goCroudMaster = null!, m_goPondMaster = null!, m_goTopRanker = null!, m_tfButtonGroup = null!;
    [Linked] Label m_txtMasterName = null!, m_txtPondMasterName = null!, m_txtTopRanker = null!, m_txtStage = null!;

    LobbyHill? m_Hill;
    Node? m_goEffGroup;

    public override void Init()
    {
        base.Init();
        m_Hill = Stage.Find<LobbyHill>();
        if (Device.Language == Language.Korean) return;
        foreach (var strName in (string[])["Prepare", "AR_Icon"])
            if (Node.FindBelow(strName)?.Get<Sprite>() is { } sprite) sprite.Image += "_En";
    }

    public override void Show(bool bShow)
    {
        base.Show(bShow);
        if (!bShow)
        {
            if (m_goEffGroup != null) m_goEffGroup.Destroy();
            m_goEffGroup = null;
            return;
        }
        if (m_goEffGroup == null) m_goEffGroup = m_EffManager.SetActiveUIPageEffect(IconEffect, m_tfButtonGroup.Position);
    }

    protected override EData Shows => EData.Account | EData.Creatures | EData.Decks | EData.Stages | EData.Events | EData.Modes | EData.Rankings;

    protected override void Refresh()
    {
        if (m_Hill != null)
        {
            m_Hill.ShowSummoner(CommonUtil.GetModel(m_DataManager.GetAccount().ePlayerType));
            m_Hill.ShowDeck();
        }
        CheckEvent();
        CheckMaster();
        m_txtStage.Text = m_DataManager.GetStageList().FindLast(static stage => stage.IsEnable)?.strName ?? "";
    }

    void CheckEvent()
    {
        var events = m_DataManager.GetGameEvent();
        Mark(ELobbyContents.Stage, EEventType.Adventure);
        Mark(ELobbyContents.Altar, EEventType.Altar);
        Mark(ELobbyContents.BrakkaRaid, EEventType.Attack);

        void Mark(ELobbyContents eContents, EEventType eType) => m_goEvent[(int)eContents].SetActive(events.IsEvent(eType));
    }

    void CheckMaster()
    {
        ShowName(m_goCroudMaster, m_txtMasterName, m_DataManager.GetCastellanList().LastOrDefault()?.strNickname);
        ShowName(m_goPondMaster, m_txtPondMasterName, m_DataManager.GetPondInfo().strWinnerNickname);
        ShowName(m_goTopRanker, m_txtTopRanker, m_DataManager.GetAbsoluteRankingList().FirstOrDefault()?.strNickname);

        static void ShowName(Node badge, Label label, string? strName)
        {
            badge.SetActive(!string.IsNullOrEmpty(strName));
            label.Text = strName ?? "";
        }
    }

    public void SetEffectToggle(bool bOn) { if (m_goEffGroup != null) m_goEffGroup.SetActive(bOn); }

    // ---- the hill

    /// <summary>Turns to the side of the hill that belongs to a mode.</summary>
    public void SetScrollMove(int nIndex, float fMoveTime)
    {
        if (m_Hill != null && CommonUtil.CheckIndex(m_ScrollValue.Length, nIndex)) m_Hill.TurnTo(m_ScrollValue[nIndex], fMoveTime);
    }

    bool IPointerTarget.TakesDrag => true;
    void IPointerTarget.Drag(Vector2 way) { if (m_Hill != null) m_Hill.Value -= way.X / 1600; }
    void IPointerTarget.Click() { if (m_Hill != null) m_Hill.Touch(Pointer.Position); }

    // ---- the modes

    public void OnButtonPress(int nIndex)
    {
        switch ((ELobbyContents)nIndex)
        {
            case ELobbyContents.Stage: m_UIManager.ShowUIPage(EUIPage.UIAdventure, true); break;
            case ELobbyContents.Summon: SetSummon(); break;
            case ELobbyContents.Altar: m_NetManager.RequestAltarInfo(); break;
            case ELobbyContents.BrakkaRaid: SetBrakkaRaid(); break;
            case ELobbyContents.KingOfBrakka: m_UIManager.ChangeScene(eSCENE_TYPE.GOOGLEMAP); break;
            case ELobbyContents.CastleOfCrowd: m_UIManager.ShowUIPage(EUIPage.UICastellanOfCroud, true); break;
            case ELobbyContents.ManaClanBase: m_UIManager.ShowUIPage(EUIPage.UIMahaClanMain, true); break;
            case ELobbyContents.PondOfTheMoon: m_UIManager.ShowUIPage(EUIPage.UIPondOfMoonMain, true); break;
        }
    }

    public void SetSummon()
    {
        if (m_UIManager.ChangeScene(eSCENE_TYPE.SUMMON_CARD))
            m_UIManager.GetUI<UIPopupGPSLoading>(EUIPage.UIPopupGPSLoading)!.Open(StartingCamera);
    }

    public void SetBrakkaRaid() => m_UIManager.ChangeScene(eSCENE_TYPE.ATTACK);
}
