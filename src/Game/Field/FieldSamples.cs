using Game;

namespace Desktop;

sealed class FieldSamples : Samples
{
    public FieldSamples()
    {
        Panel<UIJoystick>("UIJoystick");
        Add("UIAttackField", static () =>
        {
            Player.EnterField();
            Screens.HideAllPopup();
        });
    }
}
