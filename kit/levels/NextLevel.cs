namespace Whale.Kit;

/// <summary>Says on its button what comes after the level that was played.</summary>
sealed class NextLevel : Component
{
    public required Func<Levels> Levels { get; init; }

    public static Button Button(Func<Levels> levels) =>
        Widgets.Button(Signs.Play, "下一关", Theme.Green, () => levels().PlayNext()).With(new NextLevel { Levels = levels });

    protected override void OnEnable() => Node.SetText(Levels().IsLast ? "全部过关！" : "下一关");
}
