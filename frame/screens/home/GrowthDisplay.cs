namespace Whale.Frame;

/// <summary>Shows the child's pet whale with its level and a speech bubble. Plays an animation when the whale gains experience.</summary>
public sealed class GrowthDisplay : Component
{
    /// <summary>Sentences that the whale can say, for each level.</summary>
    static readonly string[][] LevelTips =
    [
        ["谢谢你选择了我！", "期待每天都能见到你！", "我们一起加油吧！", "你的坚持是我的力量！",
            "你的每次训练我都变更强！", "你没有放弃我，谢谢！", "我们是最棒的伙伴！", "我能感受到你的努力！"],
        ["哇！我看到一道光了！", "谢谢你让我有了改变！", "你看到我的裂痕了吗？", "因为你我开始改变！",
            "你的努力真的有用！", "我现在充满了期待！", "我们一起继续加油吧！", "你也在每天成长吗？"],
        ["我们马上就要见面了！", "我好紧张又好兴奋！", "你期待我们见面吗？", "我快要冲破蛋壳了！",
            "谢谢你从不放弃！", "我在为见面做准备！", "突破的时刻要到了！", "我好期待外边的世界"],
        ["我终于见到你了！", "这个世界太美了！", "谢谢你的每天的坚持！", "因为你，我变成小鲸鱼了！",
            "现在我们可以一起玩！", "从蛋壳到现在都有你！", "我的新生因为你！", "让我们约定一起探索世界吧！"],
        ["每天都是新的开始！", "今天又是元气满满的一天！", "我们是最好的搭档！", "谢谢你让我体验自由！",
            "你让我发现新奇事物！", "哈哈，我变得更灵活了！", "让我们一起继续前进吧！"],
        ["看！我长大了好多！", "都是你用心训练的结果！", "我变得更健康强壮了！", "谢谢你一直相信我！",
            "你的坚持给我力量！", "和你训练最快乐！", "我现在很厉害了！", "我们一起努力吧！"],
        ["我现在变得好聪明！", "我新配的眼镜好看吗！", "我看的越来越清楚了！", "今天你过的怎么样？",
            "看到你，又是开心的一天！", "每天看到你，是我最开心的时候！", "坚持就是胜利！", "你还记得我们的约定吗！"],
        ["我的新帽子，好看吗？", "你觉得我的鞋子好看吗？", "我看这个世界越来越清楚了，你那？", "我好幸福好开心！",
            "我是最美的小鲸鱼！", "很幸运与你相遇", "谢谢你让我这么特别！", "我们的努力闪闪发光！"],
        ["我们一起创造了传说！", "时间见证我们的友谊！", "谢谢你从不放弃我！", "因为你的坚持，我成长了很多",
            "这是你坚持的证明！", "我们永远是好伙伴！", "因为有你我才闪光！", "我们成为传说了！"],
        ["很高兴，我们的世界越来越清楚了", "感谢你的坚持不懈！", "注意保护用眼哦", "我们的目标快要达成了！",
            "我们的约定就要实现了！", "我们的旅程真美好！", "一起守护更多小朋友！", "我会保护你和大家的眼睛！"],
    ];

    /// <summary>Seconds for which the whale's speech bubble is visible.</summary>
    public float tipShowTime = 3;

    /// <summary>The whale's total experience that is visible now. Null before the first update.</summary>
    int? shownExperience;

    /// <summary>The latest text above the whale, such as "+20". It is destroyed after a few seconds.</summary>
    Node? floatingText;

    public required Pet characterImage;
    public required Label levelText, nameText, descriptionText, requiredExpText, tipsText;

    /// <summary>Progress bar that shows how far the next level is.</summary>
    public required Bar expSlider;

    protected override void OnCreate() => characterImage.Tapped.Add(ShowRandomTip);

    protected override void OnUpdate()
    {
        var growth = PetWhale.Growth;
        if (growth.experience == shownExperience) return;
        // The next reward waits until the child has seen the previous one.
        if (floatingText) return;
        shownExperience = growth.experience;
        Refresh(growth);
        ShowRandomTip();
        ShowGain(growth, PetWhale.UnshownExperience);
        PetWhale.UnshownExperience = 0;
    }

    void ShowGain(GrowthData growth, int earned)
    {
        if (earned <= 0) return;
        ShowExpGainEffect(earned);
        var oldLevel = GrowthData.Of(growth.experience - earned).level;
        if (growth.level > oldLevel) ShowLevelUpEffect(oldLevel, growth.level);
    }

    void Refresh(GrowthData growth)
    {
        characterImage.Level = growth.level;
        levelText.Text = $"等级 {growth.level}";
        nameText.Text = growth.LevelName;
        descriptionText.Text = growth.LevelDescription;
        expSlider.Fraction = growth.Progress;
        requiredExpText.Text = growth.RequiredExp > 0 ? $"再得 {growth.RequiredExp} 点经验就能升级" : "";
    }

    void ShowRandomTip()
    {
        var tips = LevelTips[PetWhale.Growth.level - 1];
        ShowTip(Random.Pick(tips));
    }

    /// <summary>Shows a tip for its full duration, even if another tip is still visible.</summary>
    void ShowTip(string tip)
    {
        var bubble = tipsText.Node;
        tipsText.Text = tip;
        bubble.Show();
        Cancel(bubble.Hide);
        After(tipShowTime, bubble.Hide);
    }

    void ShowExpGainEffect(int earned)
    {
        Sound.Play(Sounds.Coin);
        expSlider.PunchScale(1.05f);
        ShowFloatingText($"+{earned}", Theme.Green, y: 135);
    }

    void ShowLevelUpEffect(int oldLevel, int level)
    {
        Sound.Play(Sounds.LevelUp);
        Celebrate();
        ShowTip($"恭喜! 升级到 {level} 级!");
        levelText.PunchScale(1.3f);
        characterImage.PunchScale(1.15f);
        characterImage.ShowGrowthFrom(oldLevel);
        ShowFloatingText($"升级到 {level} 级!", Theme.Yellow, y: 0); // below the earned experience
    }

    /// <summary>Shows text in front of the whale for a few seconds.</summary>
    /// <param name="y">Height above the whale's centre.</param>
    void ShowFloatingText(string words, Color color, float y)
    {
        const float seconds = 3;
        const float fadeSeconds = 0.6f;
        var text = characterImage.Node.AddChild("FloatingText");
        text.AddElement(Banner(words, color));
        text.LocalPosition2D = new(0, y);
        text.UniformScale = 0.3f;
        text.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
        text.FadeTo(0, fadeSeconds).Delay(seconds - fadeSeconds).Then(text.Destroy);
        floatingText = text;
    }
}
