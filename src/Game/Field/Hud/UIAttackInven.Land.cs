using Engine;
using EventSystem;
using EventSystem.Msg;
using static Game.GameSoundManager;

namespace Game;

// The land that the player is on: its owner, its fruit, and the controls for building on it.
public partial class UIAttackInven
{
    [Text] const int PickPlace = 81207, TurnAndConfirm = 81208;

    [Linked] public Node m_goKolvaBtn = null!, m_goTimeBar = null!;
    [Linked] public Label m_txtTimeBarTitle = null!, m_txtKolvTreePlantLimitTime = null!;
    [Linked] Node plate = null!, goKolvaEffect = null!, building = null!, m_goBuildOk = null!, m_goBuildCancel = null!;
    [Linked] Node m_goBuildArrow = null!;
    [Linked] Label txtKingNickName = null!, buildMessage = null!;
    [Linked] Sprite ownerIcon = null!;
    [Linked] public Sprite timeBarIcon = null!;
    [Linked] Sprite[] arrows = [];
    [Linked] Sparkle ownerSparkle = null!;

    /// <summary>Replaces the usual action of the harvest button; null for the usual one.</summary>
    public Action? eventKolvaHarvest;
    /// <summary>Replaces the usual action of the build button; null for the usual one.</summary>
    public Action? eventBuildOk;

    public void UpdateKingNickName()
    {
        txtKingNickName.Text = Field.fieldZoneNickName;
        ownerIcon.Image = Field.OwnerIcon;
    }

    public void KingNickNameEffect() => ownerSparkle.Play();
    public void TutorialNameIcon(bool isKing) => ownerIcon.Image = isKing ? "Icon_King" : "icon-castle";

    /// <summary>Shows on the harvest button whether there is ripe fruit.</summary>
    public void KolvaHarvestEffect(bool isShow)
    {
        goKolvaEffect.SetActive(isShow);
        m_goKolvaBtn.Get<UICustomButton>()!.SetColour(isShow ? "gold" : "paper");
    }

    /// <param name="nameTbKey">Key of the name; 0 for the player's own.</param>
    public void TutorialKingNickNameShow(bool isShow, int nameTbKey)
    {
        plate.SetActive(isShow);
        if (!isShow) return;
        txtKingNickName.Text = nameTbKey > 0
            ? TableManager.GetString(nameTbKey)
            : m_DataManager.GetAccount().strNickname;
        if (nameTbKey <= 0) KingNickNameEffect();
    }

    public void Click_PopupBrakkaManagement()
    {
        if (!AcceptsTaps) return;
        if (Field.IsOwnZone) UIPopupBrakkaManagement.Page.Open(Field.ZoneArea.X, Field.ZoneArea.Y);
        else UIPopupFieldWelcome.Open();
    }

    public void Click_Kolva()
    {
        if (!AcceptsTaps) return;
        if (eventKolvaHarvest is not null) eventKolvaHarvest();
        else NetAttack.RequestArea(EAreaRequestReason.KolvaButton);
    }

    // ---- building

    public void UIShow(bool isShow) => m_goUI.SetActive(isShow);

    /// <summary>Shows the HUD, or instead of it the request to choose where to build.</summary>
    public void UIFieldShow(bool isShow, bool hide_stick)
    {
        UIShow(isShow);
        m_goMoveStick.SetActive(!hide_stick && !Settings.IsAttackGPS);
        building.SetActive(!isShow);
        m_goBuildCancel.SetActive(!isShow);
        if (!isShow) buildMessage.Text = TableManager.GetString(PickPlace);
    }

    /// <summary>Shows the buttons that rotate and confirm a building, once its position has been chosen.</summary>
    public void UIBuildingBuild(bool isShow, bool isTutorial = false)
    {
        m_goBuildOk.SetActive(isShow);
        m_goBuildCancel.SetActive(isShow && !isTutorial);
        m_goBuildArrow.SetActive(isShow);
        if (isShow) buildMessage.Text = TableManager.GetString(TurnAndConfirm);
    }

    public void Click_BuildOk()
    {
        if (eventBuildOk is not null) eventBuildOk();
        else FieldPage?.RequestBuilding();
    }

    public void Click_BuildCancel() => FieldPage?.ObjectPlantFinish();
    public void ClickZoom(int z) => Stage.Find<GyroCamCtrl>()?.Zoom(z);

    void Press_LeftRotateAround(bool isDown)
    {
        arrows[0].Image = isDown ? "Rotation_Arrow_L_Push" : "Rotation_Arrow_L";
        Turn(1, isDown);
    }

    void Press_RightRotateAround(bool isDown)
    {
        arrows[1].Image = isDown ? "Rotation_Arrow_R_Push" : "Rotation_Arrow_R";
        Turn(2, isDown);
    }

    /// <param name="direction">1 for left, 2 for right, as in <see cref="BuildingPlan.Turning"/>.</param>
    void Turn(int direction, bool isDown)
    {
        if (isDown)
            m_SoundManager.PlaySFX(GameSound.ef_zz3, loop: true);
        else m_SoundManager.DestroySound(GameSound.ef_zz3);
        Handler.Broadcast(new BrakkaFieldEvent(BrakkaFieldEvent.eEventType.zoomButton, isDown ? direction : 0));
    }
}
