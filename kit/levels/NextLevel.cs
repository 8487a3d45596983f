namespace Whale.Kit;

/// <summary>Sets the text of its button to what comes after the current level.</summary>
sealed class NextLevel : Component
{
    public required Func<Levels> Levels { get; init; }

    public static Button Button(Func<Levels> levels) =>
        Widgets.Button(Signs.Play, "下一关", Theme.Green, () => levels().PlayNext()).With(new NextLevel { Levels = levels });

    protected override void OnEnable() => Node.SetText(Levels().IsLast ? "全部过关！" : "下一关");
}
