using Engine;
using Game;
using QZO.TBL;
using QizoUtilities;

namespace Library;

/// <summary>The player's record and cards, as the first servers sent them.</summary>
public sealed class UserCards : NativeSingleton<UserCards>
{
    readonly Stock<TBUserRorazCards> roraz = new();
    readonly Stock<TBUserSkillCards> skills = new();
    readonly Stock<TBUserItemCards> items = new();

    public TBUser? userData { get; private set; }
    public List<TBUserGatherRorazCards> userIgrasgatherCardList { get; } = [];
    public IReadOnlyList<TBUserRorazCards> userRorazCardList => roraz.Cards;
    public IReadOnlyList<TBUserSkillCards> userSkillCardList => skills.Cards;
    public IReadOnlyList<TBUserItemCards> userItemCardList => items.Cards;

    public void SetPlayer(TBUser user) => userData = user;
    public bool HasGold(int point) => userData?.player_jpoint >= point;
    public void SetGold(int point) => userData?.SetBrakkaPoint(point);
    public void SetSinglePlayInfo(int score, int playCount, int winCount, int rank) =>
        userData?.SetSinglePlayInfo(score, playCount, winCount, rank);

    /// <summary>One more of a card that is held already, or the first.</summary>
    public void AddCard(TBUserRorazCards card) => roraz.Add(card);
    public void AddCard(TBUserSkillCards card) => skills.Add(card);
    public void AddCard(TBUserItemCards card) => items.Add(card);

    /// <summary>Takes over count and time from the server.</summary>
    public void SetCard(TBUserRorazCards card) => roraz.Set(card);
    public void SetCard(TBUserSkillCards card) => skills.Set(card);
    public void SetCard(TBUserItemCards card) => items.Set(card);

    public void UseRorazCard(int key) => roraz.Use(key);
    public void UseSkillCard(int key) => skills.Use(key);
    public void UseItemCard(int key) => items.Use(key);
    public void ClearItem() => items.Clear();

    /// <summary>How many kinds of cards can be used now.</summary>
    public int GetAllCardsCount() => roraz.Usable + skills.Usable + items.Usable;

    public table_roraz.Data.Values[] ConvertCharacterCards() => Rows(roraz.Cards);
    public table_roraz.Data.Values[] BrakkaAttackConvertCharacterCards() => Rows(userIgrasgatherCardList);

    static table_roraz.Data.Values[] Rows(IEnumerable<TBCard> cards) =>
        [.. cards.Select(static card => table_roraz.Data.GetItem(card.card_id)).OfType<table_roraz.Data.Values>()];

    /// <summary>Forgets the player, at the end of a login.</summary>
    public void Reset()
    {
        userData = null;
        userIgrasgatherCardList.Clear();
        roraz.Clear();
        skills.Clear();
        items.Clear();
    }

    /// <summary>The cards of one kind, in the order in which they came.</summary>
    sealed class Stock<T> where T : TBCard
    {
        readonly List<T> cards = [];

        public IReadOnlyList<T> Cards => cards;
        public int Usable => cards.Count(static card => card.Usable);

        T? Held(int key) => cards.Find(card => card.card_id == key);

        public void Add(T card)
        {
            if (Held(card.card_id) is { } held) held.AddCount(1);
            else cards.Add(card);
        }

        public void Set(T card)
        {
            if (Held(card.card_id) is { } held)
            {
                held.SetCount(card.card_count);
                held.SetTimelimit(card.timelimit);
            }
            else cards.Add(card);
        }

        public void Use(int key) => Held(key)?.Use();
        public void Clear() => cards.Clear();
    }
}
