namespace Game;

/// <summary>After a fight for a clan's fortress.</summary>
public class UIMahaClanResult : StageResultPage;
