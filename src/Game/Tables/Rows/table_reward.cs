/*
 * Stores up to ten reward entries flat in one row and lets Entries turn the used ones into
 * RewardEntry values.
 */
namespace QZO.TBL;

/// <summary>One entry of a reward. Its chance is in 1/10000, or a weight where only one entry is drawn.</summary>
public readonly record struct RewardEntry(int Type, int Key, int Amount, int Chance);

/// <summary>The rewards of attendance, grades, rankings, boxes and eggs.</summary>
public class table_reward
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public byte _reward_type, _select_type;
            /// <summary>
            /// Each group of four runs type, key, value, chance; the line breaks fall inside groups
            /// and mean nothing. Sorting these names by kind would change the order in which the
            /// file is read.
            /// </summary>
            public int _item_type_1, _item_key_1, _item_value_1, _item_probable_1, _item_type_2, _item_key_2;
            public int _item_value_2, _item_probable_2, _item_type_3, _item_key_3, _item_value_3, _item_probable_3;
            public int _item_type_4, _item_key_4, _item_value_4, _item_probable_4, _item_type_5, _item_key_5;
            public int _item_value_5, _item_probable_5, _item_type_6, _item_key_6, _item_value_6, _item_probable_6;
            public int _item_type_7, _item_key_7, _item_value_7, _item_probable_7, _item_type_8, _item_key_8;
            public int _item_value_8, _item_probable_8, _item_type_9, _item_key_9, _item_value_9, _item_probable_9;
            public int _item_type_10, _item_key_10, _item_value_10, _item_probable_10;

            /// <summary>
            /// Only a type of 0 marks a slot as unused, so an entry with key, amount or chance 0
            /// stays. Gaps close: types 1, 0, 2 put the third slot at index 1. All four arguments
            /// are int, so the compiler would not notice two swapped columns.
            /// </summary>
            public RewardEntry[] Entries() => Array.FindAll<RewardEntry>(
            [
                new(_item_type_1, _item_key_1, _item_value_1, _item_probable_1),
                new(_item_type_2, _item_key_2, _item_value_2, _item_probable_2),
                new(_item_type_3, _item_key_3, _item_value_3, _item_probable_3),
                new(_item_type_4, _item_key_4, _item_value_4, _item_probable_4),
                new(_item_type_5, _item_key_5, _item_value_5, _item_probable_5),
                new(_item_type_6, _item_key_6, _item_value_6, _item_probable_6),
                new(_item_type_7, _item_key_7, _item_value_7, _item_probable_7),
                new(_item_type_8, _item_key_8, _item_value_8, _item_probable_8),
                new(_item_type_9, _item_key_9, _item_value_9, _item_probable_9),
                new(_item_type_10, _item_key_10, _item_value_10, _item_probable_10),
            ], static entry => entry.Type != 0);
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
