/*
 * Loops through eight equal frames of one image while enabled.
 */
using System.Numerics;
using Engine;

namespace Game;

/// <summary>A waiting sign, animated in eight frames.</summary>
public class Panel_Wait : Component
{
    [Linked] Picture texture_loading_sheet = null!;

    protected override void OnEnabled() => StartRoutine(Animate());

    IEnumerator<Wait> Animate()
    {
        for (int frame = 0; ; frame = (frame + 1) % 8)
        {
            // The part is a fraction of the sheet: frame 3 starts at 0.375 and is 0.125 wide.
            texture_loading_sheet.Part = new Vector4(frame / 8f, 0, 1 / 8f, 1);
            yield return Wait.RealSeconds(0.1f);
        }
    }
}
