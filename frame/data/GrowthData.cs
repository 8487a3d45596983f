namespace Whale.Frame;

/// <summary>Level and experience of the child's pet whale.</summary>
public sealed class GrowthData
{
    public const int MaxLevel = 10;

    /// <summary>The whale's levels, each with the total experience at which it begins. Level 1 is the first entry.</summary>
    static readonly (int MinExperience, string Name, string Description)[] Levels =
    [
        (0, "纯净之蛋", "感受你的温暖关怀，正在积蓄成长的力量"),
        (210, "希望裂痕", "因为你的努力而显现希望之光，即将迎来改变"),
        (840, "生命萌动", "在你的陪伴下充满活力，准备与你第一次见面"),
        (1740, "破壳新生", "感谢你的坚持，我们终于见面了！"),
        (3240, "自由遨游", "跟随你在知识海洋中自由遨游，快乐成长"),
        (5340, "茁壮成长", "在你的悉心照顾下茁壮成长，越来越强大"),
        (8040, "智慧之鲸", "因为你的教导而获得智慧，闪闪发光"),
        (12240, "梦幻装饰", "你的关爱化作美丽装饰，成为最特别的存在"),
        (17640, "传说之鲸", "我们一起创造传说，金光见证友谊"),
        (28440, "护目神鲸", "感谢你的坚持，现在我们一起守护光明"),
    ];

    /// <summary>From 1 to <see cref="MaxLevel"/>.</summary>
    public int level = 1;

    /// <summary>Total experience that the child has earned.</summary>
    public int experience;

    /// <summary>Experience still needed for the next level. 0 at the last level.</summary>
    public int RequiredExp;

    public string LevelName => Levels[level - 1].Name;
    public string LevelDescription => Levels[level - 1].Description;

    /// <summary>Progress through the current level, from 0 to 1. At the last level, it is always 1.</summary>
    public float Progress
    {
        get
        {
            if (RequiredExp == 0) return 1;
            var experienceInLevel = MinExperienceOf(level + 1) - MinExperienceOf(level);
            return 1 - RequiredExp / (float)experienceInLevel;
        }
    }

    /// <summary>Returns the level and the progress for this total amount of experience.</summary>
    public static GrowthData Of(int experience)
    {
        var level = LevelAt(experience);
        return new GrowthData
        {
            level = level,
            experience = experience,
            RequiredExp = level == MaxLevel ? 0 : MinExperienceOf(level + 1) - experience,
        };
    }

    /// <summary>Returns the level for this total amount of experience. A negative amount counts as level 1.</summary>
    static int LevelAt(int experience)
    {
        var reachedLevels = Levels.Count(level => level.MinExperience <= experience);
        return Math.Max(1, reachedLevels);
    }

    static int MinExperienceOf(int level) => Levels[level - 1].MinExperience;
}
