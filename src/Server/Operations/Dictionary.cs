/*
 * Answers with the list of entries in the player's book.
 */
using Game;

namespace Server.Operations;

static class DictionaryOperations
{
    public static ResDictionaryList List(Player player, ReqDictionaryList request) => new() { dictionary_list = player.Read<Book>().List };
}
