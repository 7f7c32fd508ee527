namespace Game;

/// <summary>
/// What lessons teach about growing. The grade belongs to the first road. The others wait for the first visit to their page;
/// each has a bit of the road's progress above its end, so that the progress still only rises.
/// </summary>
public enum EGrowthLesson { Grade = 0, Awakening = 1, RollAgain = 2, Skill = 4, LeaderSkill = 8, Card = 16, Booster = 32 }

public static class GrowthLessons
{
    public const int GradeRaised = 6, RoadDone = 100;

    /// <summary>The progress of somebody who has now done that, too. On the way to its end the road counts nothing but the grade.</summary>
    public static int After(int progress, EGrowthLesson lesson) =>
        lesson == EGrowthLesson.Grade
            ? Math.Max(progress, GradeRaised)
            : progress < RoadDone ? progress : Joined(progress, RoadDone + (int)lesson);

    /// <summary>Puts two values of the progress together, so that it holds the lessons of both.</summary>
    public static int Joined(int progress, int other) =>
        Math.Min(progress, other) < RoadDone ? Math.Max(progress, other) : RoadDone + (progress - RoadDone | other - RoadDone);
}
