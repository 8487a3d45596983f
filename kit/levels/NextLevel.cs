namespace Whale.Kit;

/// <summary>Sets the text of a button to "next level", or after the last level to "all levels won" or "done".</summary>
sealed class NextLevel : Component
{
    /// <summary>
    /// Returns the levels that the child plays. This is a function, because they change when the child chooses another pack.
    /// </summary>
    public required Func<Levels> Levels { get; init; }

    public static Button Button(Func<Levels> levels) =>
        Widgets.Button(Icons.Play, "下一关", Theme.Green, () => levels().PlayNext()).With(new NextLevel { Levels = levels });

    protected override void OnEnable() => Node.SetText(TextAfter(Levels()));

    static string TextAfter(Levels levels)
    {
        if (!levels.IsLast) return "下一关";
        // Some games unlock the last level from the beginning, for example if the child has drawn it.
        return levels.AreAllWon ? "全部过关！" : "好了";
    }
}
