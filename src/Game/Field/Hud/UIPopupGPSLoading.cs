/*
 * Covers the screen with a text chosen by its key and a row of dots that changes every second to
 * show that loading goes on.
 */
using Engine;

namespace Game;

/// <summary>Covers the screen while the field or the card summon is loading.</summary>
public class UIPopupGPSLoading : UIBase
{
    const int MaxDots = 4;

    [Linked] Label labelLodingDot = null!, m_txtLoadingText = null!;

    public void SetLoadingText(int stringID) => m_txtLoadingText.Text = TableManager.GetString(stringID);

    public void Open(int stringID)
    {
        SetLoadingText(stringID);
        Show(true);
    }

    protected override void OnEnabled() => StartRoutine(LoadingEffect());

    IEnumerator<Wait> LoadingEffect()
    {
        for (int dots = 0; ; dots++)
        {
            // Counts 0, 1, 2, 3 give one to four dots, and 4 starts again with one.
            labelLodingDot.Text = new('.', dots % MaxDots + 1);
            yield return Wait.Seconds(1);
        }
    }
}
