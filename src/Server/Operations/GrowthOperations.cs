using Game;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>Making a monster stronger: its grade, its awakenings and its skills.</summary>
static class GrowthOperations
{
    public static ResInvenUpgradeGradeRoraz RaiseGrade(Player player, ReqInvenUpgradeGradeRoraz request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        var cost = GrowthCost.OfGrade(Player.Described(monster)) ?? throw new Refusal(eResult.Failed);
        var used = TakeLesson(player, monster, EGrowthLesson.Grade, request.tutorial_flag != 0) ? [] : Pay(player, cost);
        player.Collect(++monster.roraz_key, monster.awakening);
        player.GainExp(monster.sid, 0); // what has waited for the grade
        return new() { rorazVo = monster, use_item_list = used };
    }

    public static ResInvenUpgradeRorazSkill RaiseSkill(Player player, ReqInvenUpgradeRorazSkill request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        var kind = (ESkillKind)request.skill_gubun;
        Refusal.If(!Enum.IsDefined(kind));
        var cost = GrowthCost.OfSkill(Player.Described(monster), kind) ?? throw new Refusal(eResult.Failed);
        var lesson = kind == ESkillKind.Active ? EGrowthLesson.Skill : EGrowthLesson.LeaderSkill;
        var used = TakeLesson(player, monster, lesson, request.tutorial) ? [] : Pay(player, cost);
        if (kind == ESkillKind.Active) monster.skill_level++; else monster.leader_skill_level++;
        return new() { rorazVo = monster, use_item_list = used };
    }

    /// <summary>A fruit is worth a whole step, so that experience from battles stays for the next one.</summary>
    public static ResInvenUpgradeRorazExpWithItem Awaken(Player player, ReqInvenUpgradeRorazExpWithItem request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        int exp = Player.Described(monster).m_nNextExp;
        Refusal.If(exp == 0);
        bool isFree = TakeLesson(player, monster, EGrowthLesson.Awakening, request.tutorial);
        var fruit = player.TakeItem(CRorazData.AwakeningFruit, isFree ? 0 : 1);
        return new() { use_item_list = [fruit], resInvenUpgrade = player.GainExp(request.inven_roraz_sid, exp) };
    }

    /// <summary>What the step has taken comes back, but for a point: the next experience awakens the monster by a new roll.</summary>
    public static ResInvenDownAwakeningRoraz Rewind(Player player, ReqInvenDownAwakeningRoraz request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        Refusal.If(monster.awakening == 0);
        monster.awakening--;
        monster.exp += Player.Described(monster).m_nNextExp - 1;
        return new() { rorazVO = monster, use_item_list = [player.TakeItem(CRorazData.RewindPotion, 1)] };
    }

    public static ResInvenReplayAwakeningRoraz RollAgain(Player player, ReqInvenReplayAwakeningRoraz request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        var steps = request.awakening_list;
        Refusal.If(steps.Length == 0 || steps.Distinct().Count() < steps.Length || steps.Any(step => step < 1 || step > monster.awakening));
        bool isLesson = TakeLesson(player, monster, EGrowthLesson.RollAgain, request.tutorial);
        if (!isLesson) player.Pay(GOODS_TYPE_KOLVA, steps.Length * Player.Described(monster).AwakeningResetFee);
        foreach (int step in steps) Awakening.Roll(monster, step, onlyRises: isLesson);
        return new() { rorazVO = monster };
    }

    /// <summary>Raises everything as far as it goes, and lowers nothing that is above that already.</summary>
    public static ResSuperMango FeedMango(Player player, ReqSuperMango request)
    {
        var monster = player.Monster(request.roraz_inven_sid);
        var before = Player.Described(monster);
        Refusal.If(before.IsFullyGrown);
        monster.roraz_key += before.m_nMaxGrade - before.m_nGrade;
        monster.skill_level = before.m_nMaxSkillLevel;
        monster.leader_skill_level = Math.Max(monster.leader_skill_level, before.m_nMaxLeaderBuffLevel);
        monster.exp = 0;
        while (monster.awakening < before.m_nMaxGrade) Awakening.Roll(monster, ++monster.awakening);
        player.Collect(monster.roraz_key, monster.awakening);
        return new() { update_roraz = monster, use_item_list = [player.TakeItem(CRorazData.SuperMango, 1)] };
    }

    static List<AccountInventoryVO> Pay(Player player, GrowthCost cost)
    {
        player.Pay(Player.GoodsOf(cost.nCostType), cost.nFee);
        return cost.listMaterial.ConvertAll(material => player.TakeItem(material.nItemKey, material.nVolume));
    }

    /// <summary>What a lesson shows is free: once, on its own creature, for a player who has not passed it.</summary>
    static bool TakeLesson(Player player, AccountInventoryRorazVO monster, EGrowthLesson lesson, bool isTaught) =>
        isTaught && Road.IsFirstFriend(monster) && Road.Learn(player, lesson);
}
