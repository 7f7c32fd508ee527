/*
 * Takes the player from the lobby to one map tile, spends the day's catches and boxes there, then
 * turns to planting, building and guards before going back. WalkTo links the steps: it makes the
 * nearest suitable marker the field's current one and returns its data for the request that
 * follows. Exchange or Do then synchronises client and server after each request.
 */
using System.Numerics;
using Game;
using Server;
using static Game.DeployVO;

namespace Tests.Month;

// The player walks in one of the nine areas around home each day, catches a few monsters, opens boxes, and plants a
// tree if possible.
public partial class MonthOfPlay
{
    const int BoxesPerDay = 3;
    const int TypicalRating = CatchOdds.BestRating / 2;
    const int WalkingSpeed = 12; // metres per second

    void Outdoors()
    {
        // A profile without catches skips the whole trip, boxes and territory included.
        if (profile.Catches == 0) return;
        var home = AreaTile.At(Game.Country.Geo.Start.Latitude, Game.Country.Geo.Start.Longitude);
        int turn = log.Today + 3; // the first day is spent at home
        // Day 1 gives turn 4 and offsets 0 and 0, which is home; day 2 gives turn 5 and offsets 1
        // and 0. The nine tiles repeat after nine days.
        var tile = new AreaTile(home.X + turn % 3 - 1, home.Y + turn / 3 % 3 - 1);
        var (lat, lon) = tile.PointAt(0.4, 0.4);
        Player.EnterField(new(lat, lon));

        // Room is checked before WalkTo, because walking already adds time to the log.
        for (int tries = 0; tries < profile.Catches && HasRoomFor(1) && WalkTo(eType.Roraz) is { } wild; tries++)
            Exchange(() => Net.requestCapture2(wild.uuid, wild, TypicalRating));
        for (int box = 0; box < BoxesPerDay && WalkTo(eType.ItemHeart, eType.ItemRecovery, eType.Trap) is { } found; box++)
            Exchange(() => (found.type == eType.Trap
                ? (Action<string, DeployVO>)Net.requestCaptureTrap : Net.requestCaptureItemBox)(found.uuid, found));
        Do(Net.RequestAttackTodayMissionResult(ReqAttackTodayMissionResult.MISSION_TYPE_SELECT_GIFT_BOX));

        // The log books goods by habit, so what follows is kept apart from the catches and boxes.
        habit = "territory";
        PlantTree((float)lat, (float)lon);
        Build(tile);
        ReplaceGuard();
        Page.LeaveForLobby();
        Player.Until(static () => Screens.m_eCurScene == eSCENE_TYPE.LOBBY && Net.bInitialized);
    }

    /// <summary>
    /// Returns null if no marker of these kinds is left, which ends the caller's loop. The walk
    /// only adds to the logged seconds, 10 for 120 metres, and does not move the server's clock.
    /// </summary>
    DeployVO? WalkTo(params eType[] kinds)
    {
        Field.curMarkerData = Page.mGPSItemBox.Markers.Where(marker => kinds.Contains(marker.data.type))
            .MinBy(static marker => Vector3.Distance(marker.objMarker.Position, Here));
        if (Field.curMarkerData is not { } marker) return null;
        Field.curMarkerIsTouchOn = true;
        log.Seconds += Vector3.Distance(marker.objMarker.Position, Here) / WalkingSpeed;
        return marker.data;
    }
}
