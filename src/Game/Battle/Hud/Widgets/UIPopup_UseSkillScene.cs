/*
 * Lets the user pick a monster by its key and change the speed of the running battle. The text of
 * m_uiInput is the only record of the choice: Open and OnClickStep write it, and TypedMonster
 * parses it again at each read. SetComplete enters a new scene with that monster, while the speed
 * handlers act on the current battle at once.
 */
using Engine;

namespace Game;

/// <summary>The menu of the skill test: selects the monster that shows its skill, and the speed.</summary>
public sealed class UIPopup_UseSkillScene : Component
{
    [Linked] TextInput m_uiInput = null!;
    [Linked] Label skillName = null!, skillText = null!, m_txtSliderValue = null!;
    [Linked] FaceTile face = null!;
    [Linked] Slider m_Slider = null!;

    BattleManager battle = null!;

    /// <summary>
    /// Null unless the text is a whole number that the table knows.
    /// </summary>
    CRorazData? TypedMonster =>
        int.TryParse(m_uiInput.Value, out int key) && TableManager.GetRoraz(key) is not null ? new(key, 0) : null;

    public static void Open(BattleManager battle)
    {
        var node = PrefabLoader.GetPrefab(nameof(UIPopup_UseSkillScene))!.Instantiate(SceneBase.GetInstantPanel());
        var popup = node.Get<UIPopup_UseSkillScene>()!;
        popup.battle = battle;
        popup.m_uiInput.Value = $"{battle.Setup.Mine.Slots[0]!.m_nKey}";
        popup.DisplayGameSpeedRate();
    }

    public void OnChangeInput()
    {
        var monster = TypedMonster;
        face.Node.SetActive(monster is not null);
        skillName.Text = monster?.m_strSkillName ?? "";
        skillText.Text = monster?.m_strSkillDesc ?? "";
        if (monster is not null) face.Show(monster);
    }

    /// <summary>Selects a monster with the next skill (1) or the previous one (-1).</summary>
    public void OnClickStep(int step)
    {
        var monsters = SkillTest.Monsters;
        int index = monsters.FindIndex(monster => monster.m_strSkillName == skillName.Text);
        // Adding the count keeps the remainder from going negative: with 10 monsters, a step of -1
        // from index 0 gives 9.
        m_uiInput.Value = $"{monsters[(index + step + monsters.Count) % monsters.Count].m_nKey}";
    }

    public void SetComplete()
    {
        OnClickClose();
        // With no valid key, the popup just closes and the battle goes on.
        if (TypedMonster is { } monster) Scene_Game.Enter(SkillTest.CreateSetup(monster.m_nKey));
    }

    public void OnClickClose() => Node.Destroy();

    public void OnClickSlider(int index)
    {
        battle.Controls.OnClickSlider(index);
        DisplayGameSpeedRate();
    }

    public void OnEventSlider()
    {
        battle.Controls.OnEventSlider(m_Slider.Value);
        DisplayGameSpeedRate();
    }

    void DisplayGameSpeedRate()
    {
        // Read back from the controls, so that the slider and the percentage agree whichever
        // handler changed the speed.
        m_Slider.Value = battle.Controls.Slider;
        m_txtSliderValue.Text = $"{battle.fGameSpeed * 100:0}%";
    }
}
