namespace Game;

public static partial class Tracks
{
    public static Track? Of(ETutorialType eType) => null;
}
