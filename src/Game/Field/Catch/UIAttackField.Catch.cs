namespace Game;

// Where the fight for a creature and the greetings of the field are still to come.
public partial class UIAttackField
{
    public void UpdateFightField() { }
    void StartFightField() { }
    void ShowWarning(bool deck) { }
    void ShowDailyMission() { }
    void ShowWelcome() { }
}
