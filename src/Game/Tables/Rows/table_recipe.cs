/*
 * Describes a recipe row whose public fields double as the file layout, since
 * TableFormat.CompileReader reads them in declaration order, and whose Materials method gathers
 * the numbered pairs.
 */
using Game;

namespace QZO.TBL;

/// <summary>What the workshop makes; _make_time is in seconds.</summary>
public class table_recipe
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public string _complete_effect = "";
            [KeyOf<table_item>] public int _make_item;
            public byte _make_count;
            public int _make_time;
            public byte _cost_type;
            public int _cost_value;
            [KeyOf<table_item>] public int _material_key_1;
            public short _material_value_1;
            [KeyOf<table_item>] public int _material_key_2;
            public short _material_value_2;
            [KeyOf<table_item>] public int _material_key_3;
            public short _material_value_3;
            [KeyOf<table_item>] public int _material_key_4;
            public short _material_value_4;
            [KeyOf<table_item>] public int _material_key_5;
            public short _material_value_5;
            [KeyOf<table_item>] public int _material_key_6;
            public short _material_value_6;

            /// <summary>
            /// A pair counts as unused when its key is 0, whatever its count, and is left out
            /// wherever it stands. Array positions are therefore not slot numbers: keys 7, 0, 9, 0,
            /// 0, 0 give two entries, with key 9 at index 1. With no key set the array is empty,
            /// not null.
            /// </summary>
            public (int Key, int Count)[] Materials() => Array.FindAll<(int Key, int Count)>(
            [
                (_material_key_1, _material_value_1), (_material_key_2, _material_value_2), (_material_key_3, _material_value_3),
                (_material_key_4, _material_value_4), (_material_key_5, _material_value_5), (_material_key_6, _material_value_6),
            ], static material => material.Key != 0);
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
