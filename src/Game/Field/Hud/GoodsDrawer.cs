using Engine;

namespace Game;

/// <summary>A drawer with the player's goods that slides in over the field. Each one leads to its shop.</summary>
public class GoodsDrawer : Component
{
    [Text] const int BananasAreFull = 135;
    /// <summary>Distance of the drawer from the right edge, when open and when closed.</summary>
    const float OpenDistance = 890, ClosedDistance = 210, SlideSeconds = 0.35f;

    /// <summary>Whether to leave the field for more of these goods, in the order of <see cref="goods"/>.</summary>
    [Text] static readonly int[] questions = [81267, 81269, 81268, 81270];
    static readonly EGoodsType[] goods = [EGoodsType.Coin, EGoodsType.Heart, EGoodsType.Kolva, EGoodsType.Banana];

    [Linked] Node m_goInfo = null!, m_goBgDim = null!;
    [Linked] Label[] m_txtGoodsValue = [];

    readonly FieldLock popupLock = new();
    Widget screen = null!;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    public bool IsOpen => popupLock.IsHeld;

    public void Click_ToggleInfo()
    {
        if (IsOpen) popupLock.Release();
        else if (Field.IsPopupOpen()) return;
        else
        {
            popupLock.Take();
            ShowGoods();
        }
        m_goBgDim.SetActive(IsOpen);
        Tween.Stop(m_goInfo);
        Tween.Value(m_goInfo, screen.Width / 2 - m_goInfo.LocalPosition.X, IsOpen ? OpenDistance : ClosedDistance,
            SlideSeconds, Move).With(Ease.InOutBounce);

        // the window may be resized during the animation
        void Move(float fromEdge) =>
            m_goInfo.LocalPosition = m_goInfo.LocalPosition with { X = screen.Width / 2 - fromEdge };
    }

    protected override void OnCreate() => screen = Get<Widget>()!;

    void ShowGoods()
    {
        foreach (var (i, kind) in goods[..^1].Index())
            m_txtGoodsValue[i].Text = $"{DataManager.Instance.GetGoodsCount(kind):N0}";
        StopAllRoutines();
        StartRoutine(BananaCountdown.Show(m_txtGoodsValue[^1]));
    }

    protected override void OnDisabled() { if (IsOpen) Click_ToggleInfo(); }

    public void Click_Info(int index)
    {
        bool bananas = goods[index] == EGoodsType.Banana;
        if (bananas && DataManager.Instance.IsCheckGooldsFull(EGoodsType.Banana)) Field.Notice(BananasAreFull);
        else Field.AskToLeave(questions[index], bananas ? ButtonWords.Refill : ButtonWords.ToTheShop, () =>
        {
            UIManager.Instance.m_eDirectGoodsShop = goods[index];
            if (bananas) UIManager.Instance.SetReservePage(EUIPage.UIShop); // behind the popup that refills them
            Field.LeaveForLobby();
        });
    }
}
