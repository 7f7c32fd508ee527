/*
 * Finishes loading the page and decides what greets the player. Enter waits for the list and the
 * ground, enables the field, then picks one of three ways: back to earlier pages, the result of a
 * deck battle, or a greeting. The flags that led here are cleared at the end, so the next entry
 * starts afresh.
 */
using Engine;

namespace Game;

// What the player sees when the field has loaded: a greeting, a page that they return to, or the result of a battle.
public partial class UIAttackField
{
    [Text] const int WonLand = 81034, WonSquare = 81053, WonNoLand = 81309, WonNoSquare = 81310, WonFreeLand = 105015;
    [Text] const int WonFreeSquare = 105016;

    IEnumerator<Wait> Enter()
    {
        yield return listRoutine;
        yield return Wait.Until(() => !Field._isResLoading && mLocationMgr.Ground.IsReady);
        Device.TrimMemory();
        Field.RemovePopup(); // Open() has added it
        Field.ShowGPSLoading(false);
        Field.fieldState = BrakkaAttackContainer.FieldState.Area_Enter;
        ShowField(true);
        ResumeGuide();
        while (m_UIManager.IsOpen(EUIPage.UIPopupKingAttend)) yield return Wait.Frame; // one greeting at a time
        bool comesToSeat = Field.isVisit || Field.isDeckBatteStart || m_UIManager.m_cSceneReturn is not null;
        if (comesToSeat && Seat is { } seat) TurnCameraTo(seat);
        if (m_UIManager.m_cSceneReturn is not null) ReturnToPages();
        else if (Field.isDeckBatteStart) ReturnFromBattle();
        else Greet();
        Field.isDeckBatteStart = Field.isVisit = false;
    }

    void ReturnFromBattle()
    {
        if (!Field._isBattleWin) return;
        // Cleared at once, so that a win is announced only once.
        Field._isBattleWin = false;
        // Ownership comes first, then a win over Diri. A private zone that can be taken after such
        // a win gives WonFreeLand, for example.
        var (land, square) = !Owner.IsMineToTake ? (WonNoLand, WonNoSquare)
            : Field.isDiriBattleWin ? (WonFreeLand, WonFreeSquare) : (WonLand, WonSquare);
        Field.Notice(Field.IsPrivateZone ? land : square);
    }

    void Greet()
    {
        // A sid of 0 marks an empty slot, and a missing deck counts as empty too.
        bool hasEmptySlot = m_DataManager.GetDeck(ERorazDeckType.Attack, 0)?.listRorazSid.Contains(0) ?? true;
        if (hasEmptySlot || Settings.IsAttackGPS) ShowWarning(deck: hasEmptySlot);
        else if (UIPopupFieldDailyMission.IsHiddenToday) UIPopupFieldWelcome.Open();
        else UIPopupFieldDailyMission.Open();
    }
}
