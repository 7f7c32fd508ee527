/*
 * Registers a sample that enters the field, then hides all popups.
 */
using Game;

namespace Desktop;

sealed class FieldSamples : Samples
{
    public FieldSamples()
    {
        Add("UIAttackField", static () =>
        {
            Player.EnterField();
            Screens.HideAllPopup();
        });
    }
}
