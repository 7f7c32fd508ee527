namespace Server;

/// <summary>The server's random number generator. Tests replace it to get the same results each time.</summary>
static class ServerRandom
{
    public static Random Source = Random.Shared;
}
