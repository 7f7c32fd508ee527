/*
 * Lists the player's book and pays the rewards of its pages. Receive joins the player's entry with
 * the table row of the same key, and that page decides whether a reward is due and how much it is.
 */
using Game;
using QZO.TBL;

namespace Server.Operations;

static class DictionaryOperations
{
    public static ResDictionaryList List(Player player, ReqDictionaryList request) =>
        new() { dictionary_list = player.Read<Book>().List };

    /// <summary>Pays one of the three rewards of a page, once, if it has been earned.</summary>
    public static ResDictionaryReceive Receive(Player player, ReqDictionaryReceive request)
    {
        var entry = player.Edit<Book>().List.Find(entry => entry.dic_key == request.dic_key)
            ?? throw new RefusedException(eResult.NotExist);
        var page = new CArchiveRoraz(
            table_dictionary.Data.GetItem(request.dic_key) ?? throw new RefusedException(eResult.TableError), entry);
        // Reward types count from 1 but the page's rewards from 0, hence the subtractions below:
        // type 1 pays arrReward[0].
        RefusedException.ThrowIf(
            request.reward_type is < ReqDictionaryReceive.REWARD_INIT or > ReqDictionaryReceive.REWARD_MAX_AWAKENING);
        RefusedException.ThrowIf(!page.CanCollect(request.reward_type - 1));
        // ReceivedFlag returns a reference, so this marks the entry itself.
        entry.ReceivedFlag(request.reward_type) = 1;
        var reply = new ResDictionaryReceive { reward = { result = eResult.Success } };
        player.AddToReward(reply.reward, AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, 0,
            page.arrReward[request.reward_type - 1]);
        return reply;
    }
}
