using System.Text.RegularExpressions;
using QZO.TBL;

namespace Content;

/// <summary>A field that names a row of another table names one that is there, or is 0.</summary>
sealed class ReferencedRowsExist : ICheck
{
    static readonly (string Fields, string Target)[] references =
    [
        (@"\.(name_key|desc2?_key|text_key|use_opt_desc_key|rank_text)$", "table_string"),
        (@"^table_mahatribe\.desc_key_[2-5]$", "table_string"),
        (@"^table_dialog\.string$", "table_string"),
        (@"^table_roraz\.skill_key$", "table_roraz_skill"),
        (@"^table_roraz\.skill_key$", "table_roraz_skill_action"),
        (@"^table_roraz\.leader_buff_key$", "table_roraz_leader_buff"),
        (@"^table_boss_set\.skill_key", "table_roraz_skill"),
        (@"^table_boss_set\.skill_key", "table_roraz_skill_action"),
        (@"^table_deploy(_r)?\.(monster_key|boss_key)", "table_roraz"),
        (@"^table_deploy(_r)?\.boss_set_key$", "table_boss_set"),
        (@"^table_dictionary\.roraz_key", "table_roraz"),
        (@"^table_world\.deploy_key$", "table_deploy"),
        (@"^table_mahatribe\.reference_deploy", "table_deploy"),
        (@"^table_mahatribe\.(Ipjang_key_\d|preview_item|maha_preview_reward)", "table_item"),
        (@"^table_(recipe|roraz_upgrade)\.(make_item|material_key)", "table_item"),
        (@"^table_preview_reward\.key$", "table_world"),
        (@"^table_preview_reward\.slot", "table_item"),
        (@"^table_attend\.day_reward", "table_reward"),
        (@"^table_pvp_altar\.raward_key$", "table_reward"),
        (@"^table_deckshop\.tabel_shop_key$", "table_shop"),
    ];

    public IEnumerable<string> Run(Design design) =>
        from type in TableFormat.RowTypes
        let table = TableFormat.TableName(type)
        from field in TableFormat.Fields(type).Select(f => f.Name[1..])
        from reference in references
        where Regex.IsMatch($"{table}.{field}", reference.Fields)
        from row in design[table].Rows
        let key = row.Int(field)
        where key != 0 && design[reference.Target].Find(key) == null
        select row.Problem($"has {field} {key}, which {reference.Target} lacks");
}
