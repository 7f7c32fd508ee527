using System.Numerics;
using Engine;
using Game;
using Server;

namespace Tests.Journeys;

/// <summary>Base of tests with a new player who goes to the field.</summary>
public abstract class InTheField : InTheLobby
{
    protected static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    protected static UIAttackField Page => UIAttackField.Existing!;
    protected static Vector3 Here => Page.mOurFavor.Position;

    sealed class Lucky : Random
    {
        public override int Next(int maxValue) => 0;
    }

    sealed class Unlucky : Random
    {
        public override int Next(int maxValue) => maxValue - 1;
    }

    /// <summary>From now on, every random event of the server succeeds that is possible at all.</summary>
    protected static void BeLucky() => ServerRandom.Source = new Lucky();

    /// <summary>From now on, every random event of the server fails unless it is certain.</summary>
    protected static void BeUnlucky() => ServerRandom.Source = new Unlucky();

    /// <summary>Enters the field, and closes the popups that greet the player.</summary>
    protected void EnterField(Coordinates? at = null)
    {
        Player.EnterField(at);
        ClosePopups();
    }

    protected void ClosePopups()
    {
        // many tries, as early taps delay closing the result of a catch
        for (int i = 0; i < 60 && !Field.TakesTaps; i++)
        {
            RunFor(0.3f);
            if (!Field.TakesTaps) Back();
        }
        Until(static () => Field.TakesTaps, "the open field");
    }

    protected static Attack_Marker Nearest(DeployVO.eType kind) =>
        Page.mGPSItemBox.Markers
            .Where(marker => marker.data.type == kind)
            .MinBy(static marker => Vector3.Distance(marker.objMarker.Position, Here))!;

    /// <summary>Puts the player this many metres south of a point, with the camera facing it.</summary>
    protected void StandBefore(Vector3 point, float metres = 20)
    {
        Page.mAvatar.Teleport(point - Vector3.UnitZ * metres);
        Page.mCameraControl.degree = 0;
        RunFor(0.5f);
    }

    /// <summary>Taps the screen where a point of the world is visible.</summary>
    protected void TapWorld(Vector3 point) => Tap(OnScreen(point));

    protected static Vector2 OnScreen(Vector3 point) =>
        (Camera.Main!.WorldToViewport(point).AsVector2() - new Vector2(0.5f))
        * new Vector2(Camera.ScreenWidth, Camera.ScreenHeight);

    protected void Drag(Vector2 from, Vector2 to, float seconds)
    {
        for (int i = 0; i <= 4; i++)
        {
            Pointer.Report(Vector2.Lerp(from, to, i / 4f), true);
            RunFor(seconds / 5);
        }
        Pointer.Report(to, false);
        Player.Step();
    }

    protected void TapMarker(Attack_Marker marker) => TapWorld(marker.objMarker.Position + Vector3.UnitY * 2);
}
