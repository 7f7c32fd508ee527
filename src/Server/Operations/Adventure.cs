using Game;

namespace Server.Operations;

static class AdventureOperations
{
    const int OtherHelpers = 6;

    sealed class Journey
    {
        public List<AccountStageVO> Stages = [];
        public bool TookStarReward;
    }

    public static ResAdventureGetStageList Stages(Player player, ReqAdventureGetStageList request)
    {
        var journey = player.Own<Journey>();
        return new() { stage_list = journey.Stages, is_receive_star_reward = journey.TookStarReward };
    }

    /// <summary>Friends, and other players of about the same level.</summary>
    public static ResAdventureGetHelperList Helpers(Player player, ReqAdventureGetHelperList request)
    {
        var friends = player.Own<Friends>().Since.Keys;
        return new()
        {
            friendList = [.. friends.Select(friend => player.Other(friend).AsFriendOf(player))],
            noFriendList = [.. player.World.All<Profile>()
                .Where(other => other.Owner != player.Sid && !friends.Contains(other.Owner))
                .OrderBy(other => Math.Abs(other.Value.Level - player.Profile.Level)).Take(OtherHelpers)
                .Select(other => player.Other(other.Owner).AsFriendOf(player))],
        };
    }
}
