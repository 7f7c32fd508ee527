namespace Game;

/// <summary>The decks and challenges of the Moon Pond without the rest of its main page.</summary>
/// <remarks>The game never opens this page.</remarks>
public class UIPondMoonReady : PondPage;
