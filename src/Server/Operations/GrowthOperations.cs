using Game;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>Making a monster stronger: its grade, its awakenings and its skills.</summary>
static class GrowthOperations
{
    public static ResInvenUpgradeGradeRoraz RaiseGrade(Player player, ReqInvenUpgradeGradeRoraz request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        var cost = GrowthCost.OfGrade(Player.ToRorazData(monster)) ?? throw new RefusedException(eResult.Failed);
        var used = TryBookLesson(player, monster, EGrowthLesson.Grade, request.tutorial_flag != 0)
            ? []
            : Pay(player, cost);
        monster.roraz_key++; // the last digit is the grade
        player.AddToBook(monster.roraz_key, monster.awakening);
        player.GainExp(monster.sid, 0); // uses experience that was kept until now
        return new() { rorazVo = monster, use_item_list = used };
    }

    public static ResInvenUpgradeRorazSkill RaiseSkill(Player player, ReqInvenUpgradeRorazSkill request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        var kind = (ESkillKind)request.skill_gubun;
        RefusedException.ThrowIf(!Enum.IsDefined(kind));
        var cost = GrowthCost.OfSkill(Player.ToRorazData(monster), kind) ?? throw new RefusedException(eResult.Failed);
        var lesson = kind == ESkillKind.Active ? EGrowthLesson.Skill : EGrowthLesson.LeaderSkill;
        var used = TryBookLesson(player, monster, lesson, request.tutorial) ? [] : Pay(player, cost);
        if (kind == ESkillKind.Active) monster.skill_level++; else monster.leader_skill_level++;
        return new() { rorazVo = monster, use_item_list = used };
    }

    /// <summary>
    /// Awakens a monster with a fruit. That gives the experience of a whole step, so what the monster has from battles
    /// is kept for the next one.
    /// </summary>
    public static ResInvenUpgradeRorazExpWithItem Awaken(Player player, ReqInvenUpgradeRorazExpWithItem request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        int exp = Player.ToRorazData(monster).m_nNextExp;
        RefusedException.ThrowIf(exp == 0);
        bool isFree = TryBookLesson(player, monster, EGrowthLesson.Awakening, request.tutorial);
        var fruit = player.TakeItem(CRorazData.AwakeningFruit, isFree ? 0 : 1);
        return new() { use_item_list = [fruit], resInvenUpgrade = player.GainExp(request.inven_roraz_sid, exp) };
    }

    /// <summary>
    /// Takes back the last awakening and returns its experience, except for one point. So the next experience awakens
    /// the monster again, with new bonuses.
    /// </summary>
    public static ResInvenDownAwakeningRoraz Rewind(Player player, ReqInvenDownAwakeningRoraz request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        RefusedException.ThrowIf(monster.awakening == 0);
        monster.awakening--;
        monster.exp += Player.ToRorazData(monster).m_nNextExp - 1;
        return new() { rorazVO = monster, use_item_list = [player.TakeItem(CRorazData.RewindPotion, 1)] };
    }

    public static ResInvenReplayAwakeningRoraz RollAgain(Player player, ReqInvenReplayAwakeningRoraz request)
    {
        var monster = player.Monster(request.inven_roraz_sid);
        var steps = request.awakening_list;
        bool hasDuplicates = steps.Distinct().Count() < steps.Length;
        RefusedException.ThrowIf(steps.Length == 0 || hasDuplicates);
        RefusedException.ThrowIf(steps.Any(step => step < 1 || step > monster.awakening));
        bool isLesson = TryBookLesson(player, monster, EGrowthLesson.RollAgain, request.tutorial);
        if (!isLesson) player.Pay(GOODS_TYPE_KOLVA, steps.Length * Player.ToRorazData(monster).AwakeningResetPrice);
        foreach (int step in steps) Awakening.Roll(monster, step, onlyRises: isLesson);
        return new() { rorazVO = monster };
    }

    /// <summary>Raises grade, skills and awakening to their maximum. A leader skill above that stays.</summary>
    public static ResSuperMango FeedMango(Player player, ReqSuperMango request)
    {
        var monster = player.Monster(request.roraz_inven_sid);
        var before = Player.ToRorazData(monster);
        RefusedException.ThrowIf(before.IsFullyGrown);
        monster.roraz_key += before.m_nMaxGrade - before.m_nGrade;
        monster.skill_level = before.m_nMaxSkillLevel;
        monster.leader_skill_level = Math.Max(monster.leader_skill_level, before.m_nMaxLeaderBuffLevel);
        monster.exp = 0;
        while (monster.awakening < before.m_nMaxGrade) Awakening.Roll(monster, ++monster.awakening);
        player.AddToBook(monster.roraz_key, monster.awakening);
        return new() { update_roraz = monster, use_item_list = [player.TakeItem(CRorazData.SuperMango, 1)] };
    }

    static List<AccountInventoryVO> Pay(Player player, GrowthCost cost)
    {
        player.Pay(Player.GoodsKeyOfReward(cost.nCostType), cost.nFee);
        return cost.listMaterial.ConvertAll(material => player.TakeItem(material.nItemKey, material.nVolume));
    }

    /// <summary>Books a step of the lessons. True if it is free: once, and for the lesson's own monster.</summary>
    static bool TryBookLesson(Player player, AccountInventoryRorazVO monster, EGrowthLesson lesson, bool isLesson) =>
        isLesson && LessonProgress.IsLessonMonster(monster) && LessonProgress.BookStep(player, lesson);
}
