namespace Game;

/// <summary>The pond's decks and challenges alone.</summary>
/// <remarks>Nothing in the game leads here yet.</remarks>
public class UIPondMoonReady : PondPage;
