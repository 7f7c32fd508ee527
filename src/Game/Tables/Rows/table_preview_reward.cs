/*
 * Lists what a stage shows as possible rewards: two icons for experience and coins, then item keys
 * in numbered slots.
 */
using Game;

namespace QZO.TBL;

/// <summary>Icons of the rewards that a stage shows, by stage key.</summary>
public class table_preview_reward
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            /// <summary>
            /// These two have no item mark, unlike the slots, whose numbering starts at 3; the
            /// content check does not verify them.
            /// </summary>
            public int _preview_icon_exp, _preview_icon_coin;
            [KeyOf<table_item>] public int _slot_3, _slot_4, _slot_5, _slot_6, _slot_7, _slot_8, _slot_9;
            [KeyOf<table_item>] public int _slot_10, _slot_11, _slot_12, _slot_13, _slot_14, _slot_15, _slot_16;
            [KeyOf<table_item>] public int _slot_17, _slot_18, _slot_19, _slot_20, _slot_21, _slot_22, _slot_23;
            [KeyOf<table_item>] public int _slot_24, _slot_25, _slot_26, _slot_27, _slot_28;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
