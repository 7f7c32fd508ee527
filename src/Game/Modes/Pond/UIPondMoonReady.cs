namespace Game;

/// <summary>The pond's decks and challenges alone.</summary>
/// <remarks>No page of the game opens it.</remarks>
public class UIPondMoonReady : PondPage;
