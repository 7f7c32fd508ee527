/*
 * Runs the six item and travel buttons of the field's HUD. A tap arrives as a button index, which
 * ClickItemUse casts to EFieldButton and passes to one handler. Each handler checks its conditions
 * in order, and ends in a notice, a question, a popup or a request to the server. UpdateItem fills
 * the buttons with counts from the bag, until a lesson takes over the numbers. Drink and Plant
 * decide by the count held in the button, so they follow the lesson's numbers too, while SendGuide
 * asks the bag.
 */
using Engine;
using EventSystem;
using EventSystem.Msg;
using static Game.GameSoundManager;
using static Game.UIPopupBrakkaSpecifiedRoraz;

namespace Game;

/// <summary>
/// The values are used as indexes into itemObjects and mArrItems, and the tap's index is cast to
/// them, so all of these must keep the same order.
/// </summary>
public enum EFieldButton { Water, Guide, WideRing, Map, Seed, Market }

// The six buttons that use items or lead to other places.
public partial class UIAttackInven
{
    [Text] const int StaminaIsFull = 80050, AskBuyWater = 81271, AskMap = 81196;
    [Text] const int GuideIsOut = 81307, ComeBackLater = 81033, NoTreeGuideNeeded = 81039, NoTowerGuideNeeded = 81044;
    [Text] const int SendTreeGuide = 81106, SendTowerGuide = 81108, YourTree = 81105, YourTower = 105005;
    [Text] const int NotAllowedOnSquares = 81257, AskPlant = 81019, BeatTreeFirst = 81311, AskBuySeed = 81203;

    /// <summary>
    /// Items of the buttons, in the order of <see cref="EFieldButton"/>. The map (-1) and the market (-2) have none.
    /// </summary>
    static readonly int[] mArrItems =
        [Attack_Item.Water, Attack_Item.Guides, Attack_Item.WideRing, -1, Attack_Item.Seed, -2];

    static readonly Dictionary<eAttackInvenEventType, EFieldButton> buttonOfEvent = new()
    {
        [eAttackInvenEventType.UpdateHealState] = EFieldButton.Water,
        [eAttackInvenEventType.UpdateNabauBless] = EFieldButton.Guide,
        [eAttackInvenEventType.UpdateExpandDirectRangeState] = EFieldButton.WideRing,
        [eAttackInvenEventType.UpdateKolvaTree] = EFieldButton.Seed,
    };

    [Linked] Attack_Item[] itemObjects = [];

    /// <summary>True if the numbers on the buttons are set by a lesson instead of the bag.</summary>
    bool showsLessonCounts;

    public Attack_Item Item(EFieldButton button) => itemObjects[(int)button];

    public void UpdateItem()
    {
        // SetInfo reads the bag again and would overwrite the numbers that the lesson has set.
        if (showsLessonCounts) return;
        // For -1 and -2 SetInfo changes no number, since it counts only positive keys and Guides.
        foreach (var (i, key) in mArrItems.Index()) itemObjects[i].SetInfo(key);
    }

    public void StartItemCooltime(int type)
    {
        // Other keys are ignored. This cooldown only dims the button, whereas the one in Drink
        // also blocks taps.
        if (type == Attack_Item.Water) Item(EFieldButton.Water).StartCoolTime();
    }

    public static void OpenMarket() => UIPopupBrakkaMarket.Page.Open();

    public void ClickItemUse(int buttonIndex)
    {
        if (!AcceptsTaps) return;
        switch ((EFieldButton)buttonIndex)
        {
            case EFieldButton.Water: Drink(); break;
            case EFieldButton.Guide: SendGuide(); break;
            case EFieldButton.WideRing: WidenRing(); break;
            case EFieldButton.Map: Field.AskToLeave(AskMap, ButtonWords.ToTheMap, GoToMap); break;
            case EFieldButton.Seed: Plant(); break;
            case EFieldButton.Market: OpenMarket(); break;
        }
    }

    void Drink()
    {
        var button = Item(EFieldButton.Water);
        if (button.GetItemCount() <= 0)
        {
            Field.Confirm(AskBuyWater, ButtonWords.ToTheMarket, OpenMarket);
            return;
        }
        // Starts before the check for full stamina, so a tap that uses no water also disables the
        // button for 3 seconds.
        button.IconShortTimeDimState();
        if (Field.curStaminaPoint >= MaxWater)
            m_UIManager.ShowActionMessage(TableManager.GetString(StaminaIsFull), isBrakkaKing: true);
        else DrinkWater();
    }

    /// <summary>
    /// Sends the request without checking count or stamina; Drink does that first.
    /// </summary>
    public static void DrinkWater()
    {
        GameSoundManager.Instance.PlaySFX(GameSound.ef_item_water);
        NetManager.Instance.requestUseItem($"{Attack_Item.Water}");
    }

    void WidenRing()
    {
        m_SoundManager.PlaySFX(GameSound.ef_itembox);
        Item(EFieldButton.Water).IconShortTimeDimState(); // on purpose, not the ring's own button
        m_NetManager.requestUseItem($"{Attack_Item.WideRing}");
    }

    void SendGuide()
    {
        var (baseKey, notNeeded, title, yours) = Field.IsPrivateZone
            ? (TreeGuide, NoTreeGuideNeeded, SendTreeGuide, YourTree)
            : (TowerGuide, NoTowerGuideNeeded, SendTowerGuide, YourTower);
        // The first condition that applies picks the message: an owner whose guards were just
        // beaten sees notNeeded, not yours. Without a page, both page checks count as false. The
        // stock is read from the bag because the button keeps only the count set last, which is
        // that of the tower guides.
        if (FieldPage is { IsGuideOut: true }) Field.Notice(GuideIsOut);
        else if (!IsFindFeildLandRover()) Field.Notice(ComeBackLater);
        else if (FieldPage is { isGuardTreeFlantTime: true } || ZoneOwner.Here.IsMineToTake) Field.Notice(notNeeded);
        else if (ZoneOwner.Here.IsMe) Field.Notice(yours);
        else if (m_DataManager.GetInvenBaseRorazVolume(baseKey, onlyUnused: true) == 0)
            UIPopupBrakkaSpecifiedRoraz.Page.SetData(NoneFree, baseKey, null);
        else OpenSpecificRoraz(baseKey, TableManager.GetString(title));
    }

    /// <summary>True if there is a tree or tower to find: the owner's, or Diri's if there is no owner.</summary>
    static bool IsFindFeildLandRover()
    {
        // A seat of 0 passes without a search. A positive sid missing from the zone's list makes
        // SendGuide answer ComeBackLater.
        long seatSid = ZoneOwner.Here.Seat;
        return seatSid <= 0 || Field.zoneObjList.Exists(one => one.sid == seatSid);
    }

    public static void GoToMap()
    {
        if (UIAttackField.Existing is not { } page) return;
        page.GetCurrPos(out float lat, out float lon);
        UIManager.Instance.BrakkaKingToImperialScene(new() { nLat = lat, nLon = lon });
    }

    void Plant()
    {
        if (!Field.IsPrivateZone) Field.Notice(NotAllowedOnSquares);
        else if (Item(EFieldButton.Seed).GetItemCount() <= 0)
            Field.Confirm(AskBuySeed, ButtonWords.ToTheMarket, OpenMarket);
        else Field.Confirm(AskPlant, ButtonWords.Plant, static () =>
        {
            // Runs on confirmation, so it sees the owner at that moment. Only a zone with no seat
            // that the player can't take stops here.
            if (ZoneOwner.Here is { Seat: 0, IsMineToTake: false }) Field.Notice(BeatTreeFirst);
            else Handler.Broadcast(new BrakkaFieldEvent(BrakkaFieldEvent.eEventType.buildKolvaTree));
        });
    }

    // ---- for the lesson

    public void InitTutorialItemCnt()
    {
        showsLessonCounts = true;
        // Zero shows as "0", but as an empty label on a button set up for Guides, whose second
        // number is left alone.
        foreach (var button in (EFieldButton[])[EFieldButton.Water, EFieldButton.Guide, EFieldButton.Seed])
            Item(button).SetCount(0);
    }

    public void SetTutorialWater(int count) => Item(EFieldButton.Water).SetCount(count);
    public void SetTutorialHawk(int count) => Item(EFieldButton.Guide).SetCount(count);
    public void SetTutorialKolvaTree(int count) => Item(EFieldButton.Seed).SetCount(count);

    public void TutorialItemRightShow(bool isShow)
    {
        Item(EFieldButton.Water).Node.SetActive(isShow);
        Item(EFieldButton.Guide).Node.SetActive(isShow);
    }

    public void TutorialItemLeftShow(bool isShow)
    {
        // The map button is shown whatever isShow says.
        Item(EFieldButton.Map).Node.SetActive(true);
        Item(EFieldButton.Seed).Node.SetActive(isShow);
        Item(EFieldButton.Market).Node.SetActive(isShow);
    }
}
