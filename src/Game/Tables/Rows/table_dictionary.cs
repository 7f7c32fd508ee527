/*
 * Describes a collection entry with three rewards and up to five monsters, which Members gathers
 * into an array.
 */
using Game;

namespace QZO.TBL;

/// <summary>Entries of the collection book with their members and Kolva rewards.</summary>
public class table_dictionary
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public byte _roraz_class;
            public int _reward_key_1, _reward_key_2, _reward_key_3;
            [KeyOf<table_roraz>] public int _roraz_key_1, _roraz_key_2, _roraz_key_3, _roraz_key_4, _roraz_key_5;

            /// <summary>
            /// Leaves out unused columns and keeps the order: 11, 0, 12, 0, 0 gives [11, 12], so an
            /// index need not match a column number.
            /// </summary>
            public int[] Members() =>
                Array.FindAll([_roraz_key_1, _roraz_key_2, _roraz_key_3, _roraz_key_4, _roraz_key_5],
                    static key => key != 0);
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
