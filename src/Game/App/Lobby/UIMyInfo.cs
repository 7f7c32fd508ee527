/*
 * Shows the player's account data and keeps the changing parts current. Refresh sets the texts and
 * restarts two routines, one that checks the boosts every second and one for the banana countdown.
 * m_nGoods holds the amounts from the last refresh, from which ShowGoods counts to the new ones.
 * m_bBoost holds the boosts last seen active, from which CheckTimeBoost notices that one has
 * ended. Show switches the boost effects on and off.
 */
using Engine;

namespace Game;

public enum EUIMyGoods { Coin, Heart, Kolva, Banana, MAX }

/// <summary>Shows the player's name, level and goods at the top of the lobby.</summary>
public class UIMyInfo : UIBase
{
    [Text] const int BananasAreFull = 135;
    const string BoostEffect = "ef_ui_001", ExpBoostEffect = "ef_ui_001_1";

    [Text]
    static readonly Dictionary<EBoostType, int> boostEndTexts = new()
    {
        [EBoostType.Exp] = 139, [EBoostType.Making] = 141, [EBoostType.Banana] = 143, [EBoostType.Altar] = 145, [EBoostType.Battle] = 147,
    };

    [Linked] Picture m_sprAvata = null!;
    [Linked] ProgressBar m_prgExp = null!;
    [Linked] Label m_txtLevel = null!, m_txtNickname = null!, m_txtExp = null!;
    [Linked] Label[] m_txtGoodsValue = [];
    [Linked] Node m_tfBuff = null!, m_tfCharFrame = null!;

    readonly int[] m_nGoods = new int[(int)EUIMyGoods.MAX];
    /// <summary>
    /// Kept outside the routine, so that a restart by Refresh neither misses the end of a boost nor
    /// reports it twice.
    /// </summary>
    readonly bool[] m_bBoost = new bool[(int)EBoostType.MAX];

    CPlayerAccount Account => m_DataManager.GetAccount();

    public override void Init()
    {
        base.Init();
        m_EffManager.LoadEffect(BoostEffect);
        m_EffManager.LoadEffect(ExpBoostEffect);
    }

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) SetEffectBuff();
        else ClearBuff();
    }

    protected override EData Shows => EData.Account | EData.Goods;

    protected override void Refresh()
    {
        m_txtLevel.Text = NumberFormat.Level(Account.nLevel);
        m_txtNickname.Text = Account.strNickname;
        m_sprAvata.Image = CommonUtil.GetPortrait(Account.ePlayerType);
        m_prgExp.Value = Account.GetExpRate();
        // The cast drops the fraction: a rate of 0.999 reads 99%, not 100%.
        m_txtExp.Text = Account.IsMaxLevel() ? "MAX" : $"{(int)(100 * Account.GetExpRate())}%";
        ShowGoods(EUIMyGoods.Coin, EGoodsType.Coin);
        ShowGoods(EUIMyGoods.Heart, EGoodsType.Heart);
        ShowGoods(EUIMyGoods.Kolva, EGoodsType.Kolva);
        // Without this, each refresh would add another pair of routines. The restart also revives
        // the boost check, which ends by itself when no boost is active.
        StopAllRoutines();
        StartRoutine(CheckTimeBoost());
        StartRoutine(BananaCountdown.Show(m_txtGoodsValue[(int)EUIMyGoods.Banana]));
    }

    /// <summary>Shows an amount, counting up or down from the previous one.</summary>
    void ShowGoods(EUIMyGoods goods, EGoodsType type)
    {
        var label = m_txtGoodsValue[(int)goods];
        int from = m_nGoods[(int)goods];
        // Stores the new amount as the start of the next count, so the old one must be read first.
        // A count that is cut short therefore continues from its target, not from the number on
        // the screen.
        int to = m_nGoods[(int)goods] = Account.GetGoodsValue(type);
        Tween.Stop(label.Node);
        // An empty label means that nothing has been shown yet: the amount then appears at once,
        // without sound. Later, going from 1,000 to 1,500 plays the sound and counts up, while the
        // way back counts down silently.
        if (to > from && label.Text != "") m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_coin);
        // The difference is taken as a double, because subtracting two ints could overflow.
        // Halfway from 100 to 300 the label shows 100 + 200 * 0.5 = 200.
        if (from == to || label.Text == "") label.Text = $"{to:N0}";
        else Tween.Value(label.Node, 0, 1, 0.6f,
            progress => label.Text = $"{from + (long)((to - (double)from) * progress):N0}");
    }

    // ---- boosts

    public void SetEffectBuff()
    {
        // Starts from a clean state, so that the effect of a boost that has ended does not stay.
        ClearBuff();
        if (Account.GetActiveBuffCount() > 0) m_EffManager.SetActiveUIPageEffect(BoostEffect, m_tfBuff, true);
        if (Account.IsBoost(EBoostType.Exp)) m_EffManager.SetActiveUIPageEffect(ExpBoostEffect, m_tfCharFrame, true);
    }

    public void ClearBuff()
    {
        m_EffManager.SetInactiveEffect(BoostEffect);
        m_EffManager.SetInactiveEffect(ExpBoostEffect);
    }

    /// <summary>Shows a message for each boost that ends; stops once none is active.</summary>
    IEnumerator<Wait> CheckTimeBoost()
    {
        int active;
        do
        {
            active = 0;
            foreach (var (type, endText) in boostEndTexts)
            {
                // A reference into the array, so that the assignment below updates m_bBoost
                // itself.
                ref bool bActive = ref m_bBoost[(int)type];
                bool wasActive = bActive;
                bActive = Account.CheckBoostRemainTime(type) > 0;
                if (bActive) active++;
                else if (wasActive)
                {
                    m_UIManager.ShowActionMessage(TableManager.GetString(endText));
                    if (type == EBoostType.Exp) m_EffManager.SetInactiveEffect(ExpBoostEffect);
                    // This may lead to a Refresh, which replaces this routine. The flag is already
                    // false by then, so the message does not appear again.
                    m_DataManager.Changed(EData.Goods); // tickets and bananas regenerate at normal speed again
                }
            }
            // This effect stands for all boosts together, so it goes when the last one has ended.
            if (active == 0) m_EffManager.SetInactiveEffect(BoostEffect);
            yield return Wait.Seconds(1);
        }
        while (active > 0);
    }

    // ---- buttons

    public void OnClickBuff() => m_UIManager.OpenPopup(EUIPage.UIPopupBuff);
    public void OnClickRecord() => m_UIManager.OpenPopup(EUIPage.UIPopupMyRecord);

    public void OnPressCharge(EUIMyGoods goods)
    {
        switch (goods)
        {
            case EUIMyGoods.Coin: m_UIManager.OpenShopPage((int)EGoodsType.Coin); break;
            case EUIMyGoods.Heart: m_UIManager.OpenShopPage((int)EGoodsType.Heart); break;
            case EUIMyGoods.Kolva: m_UIManager.OpenShopPage((int)EGoodsType.Kolva); break;
            // The order of the three banana cases matters. Full bananas bring the notice whatever
            // else is true, then too little Kolva brings the popup about lacking goods, and the
            // shop opens if neither applies.
            case EUIMyGoods.Banana when m_DataManager.IsCheckGooldsFull(EGoodsType.Banana):
                m_UIManager.Notice(TableManager.GetString(BananasAreFull));
                break;
            case EUIMyGoods.Banana when !m_DataManager.IsCheckGoods(EGoodsType.Kolva, m_DataManager.GetBananaChargeCost()):
                m_UIManager.LoadPopupLackGoods(EGoodsType.Kolva);
                break;
            case EUIMyGoods.Banana: m_UIManager.OpenShopPage((int)EGoodsType.Banana); break;
        }
    }
}
