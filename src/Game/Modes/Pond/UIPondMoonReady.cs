namespace Game;

/// <summary>The decks and challenges of the Moon Pond without the rest of its main page.</summary>
/// <remarks>The game does not use this page at present.</remarks>
public class UIPondMoonReady : PondPage;
