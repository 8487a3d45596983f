namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>
/// The board on which the child links at least three identical icons. The hero then uses the skill that the icons stand for.
/// </summary>
public sealed class GyMatchingSystem : Component
{
    public const int gridWidth = 8, gridHeight = 8;
    public const float cellSize = 107;

    public Board<GyIcon> board;

    /// <summary>Called with the skill that the hero should use, and with the number of icons that the child has linked.</summary>
    public required Action<GySkillType, int> Cast;

    Chain<GyIcon> chain = null!;

    /// <summary>Whether the board is open for input from the child.</summary>
    public bool IsOpen
    {
        set => chain.IsOpen = value;
    }

    protected override void OnCreate()
    {
        chain = board.Node.Add(new Chain<GyIcon>(board, (icon, other) => icon.skillType == other.skillType, NewIcon));
        chain.Linked.Add(icon => Select(icon, true));
        chain.Unlinked.Add(icon => Select(icon, false));
        chain.Finished.Add(icons =>
        {
            foreach (var icon in icons) icon.ShowBurst();
            Cast(icons[0].skillType, icons.Length);
        });
    }

    public void InitializeGrid()
    {
        IsOpen = true;
        chain.FillBoard();
    }

    GyIcon NewIcon()
    {
        var icon = new GyIcon { skillType = (GySkillType)Random.Range(0, 7) };
        Drawing(icon, cellSize * 0.9f, cellSize * 0.9f);
        return icon;
    }

    static void Select(GyIcon icon, bool isSelected)
    {
        icon.isSelected = isSelected;
        icon.ScaleTo(isSelected ? 1.08f : 1, 0.08f);
    }
}
