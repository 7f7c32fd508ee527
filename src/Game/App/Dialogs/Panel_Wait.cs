using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows that something is on its way: a strip of eight pictures, one after the other.</summary>
public class Panel_Wait : Component
{
    [Linked] Picture texture_loading_sheet = null!;

    protected override void OnEnabled() => StartRoutine(Turn());

    IEnumerator<Wait> Turn()
    {
        for (int frame = 0; ; frame = (frame + 1) % 8)
        {
            texture_loading_sheet.Part = new Vector4(frame / 8f, 0, 1 / 8f, 1);
            yield return Wait.RealSeconds(0.1f);
        }
    }
}
