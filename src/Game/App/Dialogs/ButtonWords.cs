/*
 * Holds string table keys, not texts: a caller has to look the words up, as other classes do with
 * their [Text] constants through TableManager.GetString.
 */
namespace Game;

/// <summary>Texts for popup buttons that name the action instead of just "OK".</summary>
public static class ButtonWords
{
    /// <summary>
    /// Constants are compiled into their callers, so a changed key needs those rebuilt too.
    /// </summary>
    [Text] public const int SetOut = 85002, Feed = 581, Refill = 129, SignOut = 857, LinkAccount = 856;
    [Text] public const int Challenge = 108023;
    [Text] public const int ToTheBag = 577, ToTheShop = 870, ToTheWorkshop = 871, ToTheLobby = 874, ToTheMarket = 875;
    [Text] public const int ToTheMailbox = 876, ToTheMap = 877;
    [Text] public const int Quit = 872, KeepPlaying = 873, Leave = 884, Empty = 878, Remove = 879, Plant = 880;
    [Text] public const int Hide = 881, Take = 882, Drink = 883;
    [Text] public const int GiveUpLand = 885, CallBack = 886, SendAway = 887, GpsOff = 888, GpsOn = 889;
}
