/*
 * Shows a tab for each summoner. Show picks the player's own tab, and OnClickTabButton then swaps
 * between two panels: nickname, points and skill slots for the own summoner, the description for
 * others. Each skill slot opens UIPopupCharSkillUp through a callback. The nickname and reset
 * buttons share Confirm, which asks with a price and leaves the answer to CheckPrice.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Shows the player's own summoner with name and skills, and the story of the other ones.</summary>
/// <remarks>The game does not use this popup at present.</remarks>
public class UIPopupCharSetting : UIBase
{
    [Text] const int PointsLeft = 74, AskRename = 81, Rename = 79, AskReset = 83, ResetPoints = 85;

    [Linked] Node[] m_goTabFront = [];
    [Linked] Label[] m_txtTabName = [];
    [Linked] Node m_goMyPointRoot = null!, m_goDescription = null!;
    [Linked] Standee m_sprCharIcon = null!;
    [Linked] Label m_txtNickname = null!, m_txtSkillPoint = null!, m_txtDesc = null!;
    [Linked] Grid m_GridUpSlot = null!;
    public int m_nMaxSkillLevel = 5;

    /// <summary>
    /// Counts from 0, while character keys are used from 1 up: key 3 activates m_goTabFront[2].
    /// </summary>
    int m_nTabIndex;

    CPlayerAccount MyInfo => m_DataManager.GetAccount();

    public override void Init()
    {
        base.Init();
        foreach (var (label, row) in m_txtTabName.Zip(table_character.Data._list))
            label.Text = TableManager.GetString(row._name_key);
    }

    public override void Show(bool show)
    {
        if (show) OnClickTabButton((int)MyInfo.ePlayerType);
        base.Show(show);
    }

    public void OnClickTabButton(int key)
    {
        if (table_character.Data.GetItem(key) is not { } row) return;
        // The old tab is switched off before the index changes; the other order would lose track
        // of it. Clicking the same tab turns it off and on again.
        m_goTabFront[m_nTabIndex].SetActive(false);
        m_nTabIndex = key - 1;
        m_goTabFront[m_nTabIndex].SetActive(true);
        m_sprCharIcon.Show(row._model);
        bool isMine = key == (int)MyInfo.ePlayerType;
        m_goMyPointRoot.SetActive(isMine);
        m_goDescription.SetActive(!isMine);
        m_txtDesc.Text = TableManager.GetString(row._desc_key);
        if (isMine) DisplayMyInfo(row);
    }

    void DisplayMyInfo(table_character.Data.Values row)
    {
        m_txtNickname.Text = MyInfo.strNickname;
        m_txtSkillPoint.Text = CommonUtil.Format(PointsLeft, MyInfo.nSkillPoint);
        // This runs on each visit to the own tab, so the old slots must go or they would pile up.
        m_GridUpSlot.Node.DestroyChildren();
        int[] skills = [row._skill_key_1, row._skill_key_2, row._skill_key_3];
        // Pairs skills and levels by position, at most three; index is what the popup later uses
        // to read the current level from the account again.
        foreach (var (index, (key, level)) in skills.Zip(MyInfo.listSkillLevel).Index())
            if (PrefabLoader.GetUISlot(EUIScrollSlot.CharSkillUpSlot)?.Instantiate(m_GridUpSlot.Node).Get<CharSkillUpSlot>() is { } slot)
            {
                slot.Init(key, level, m_nMaxSkillLevel);
                slot.m_OnCallback = () => m_UIManager.GetUI<UIPopupCharSkillUp>()?.Open(index, key, m_nMaxSkillLevel);
            }
        m_GridUpSlot.Reposition();
    }

    public void OnClickChangeNickname() => Confirm(AskRename, SystemValues.NicknamePrice, Rename);
    public void OnClickResetSkillPoint() => Confirm(AskReset, SystemValues.SkillResetPrice, ResetPoints);

    void Confirm(int message, int price, int button)
    {
        if (m_UIManager.GetUI<UIPopupGoodsConfirm>() is not { } confirm) return;
        confirm.Open(TableManager.GetString(message), EGoodsType.Kolva, price);
        confirm.SetButtonText(TableManager.GetString(button));
        confirm.SetCallback(CheckPrice); // only checks the price: the server has no such operation yet
    }

    void CheckPrice(int price)
    {
        if (!m_DataManager.IsCheckGoods(EGoodsType.Kolva, price)) m_UIManager.LoadPopupLackGoods(EGoodsType.Kolva);
    }
}
