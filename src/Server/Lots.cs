namespace Server;

/// <summary>The server's one source of chance, replaceable to repeat a run.</summary>
static class Lots
{
    public static Random Source = Random.Shared;
}
