using Engine;
using Game;
using QZO.TBL;
using QizoUtilities;

namespace Library;

/// <summary>The player's record and cards, as the first servers sent them.</summary>
public sealed class UserCards : NativeSingleton<UserCards>
{
    readonly CardList<TBUserRorazCards> roraz = new();
    readonly CardList<TBUserSkillCards> skills = new();
    readonly CardList<TBUserItemCards> items = new();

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

    /// <summary>Adds one to a card that the player already has, or adds the card itself.</summary>
    public void AddCard(TBUserRorazCards card) => roraz.Add(card);
    public void AddCard(TBUserSkillCards card) => skills.Add(card);
    public void AddCard(TBUserItemCards card) => items.Add(card);

    /// <summary>Sets a card's count and time limit to those from the server, or adds the card.</summary>
    public void SetCard(TBUserRorazCards card) => roraz.Set(card);
    public void SetCard(TBUserSkillCards card) => skills.Set(card);
    public void SetCard(TBUserItemCards card) => items.Set(card);

    public void UseRorazCard(int key) => roraz.Use(key);
    public void UseSkillCard(int key) => skills.Use(key);
    public void UseItemCard(int key) => items.Use(key);
    public void ClearItem() => items.Clear();

    /// <summary>Returns how many different cards can be used now.</summary>
    public int GetAllCardsCount() => roraz.Usable + skills.Usable + items.Usable;

    public table_roraz.Data.Values[] ConvertCharacterCards() => Rows(roraz.Cards);
    public table_roraz.Data.Values[] BrakkaAttackConvertCharacterCards() => Rows(userIgrasgatherCardList);

    static table_roraz.Data.Values[] Rows(IEnumerable<TBCard> cards) =>
        [.. cards.Select(static card => table_roraz.Data.GetItem(card.card_id)).OfType<table_roraz.Data.Values>()];

    /// <summary>Clears the player's data, for the end of a session.</summary>
    public void Reset()
    {
        userData = null;
        userIgrasgatherCardList.Clear();
        roraz.Clear();
        skills.Clear();
        items.Clear();
    }

    /// <summary>The cards of one type, in the order in which they were added.</summary>
    sealed class CardList<T> where T : TBCard
    {
        readonly List<T> cards = [];

        public IReadOnlyList<T> Cards => cards;
        public int Usable => cards.Count(static card => card.Usable);

        T? Find(int key) => cards.Find(card => card.card_id == key);

        public void Add(T card)
        {
            if (Find(card.card_id) is { } owned) owned.AddCount(1);
            else cards.Add(card);
        }

        public void Set(T card)
        {
            if (Find(card.card_id) is { } owned)
            {
                owned.SetCount(card.card_count);
                owned.SetTimelimit(card.timelimit);
            }
            else cards.Add(card);
        }

        public void Use(int key) => Find(key)?.Use();
        public void Clear() => cards.Clear();
    }
}
