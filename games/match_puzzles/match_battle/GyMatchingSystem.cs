namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>The board on which the child links identical icons. The hero then uses the skill that the icons stand for.</summary>
public sealed class GyMatchingSystem : Component
{
    static readonly int SkillTypeCount = Enum.GetValues<GySkillType>().Length;

    // Number of columns and rows of the board.
    public int gridWidth = 8;
    public int gridHeight = 8;

    /// <summary>Width and height of a cell, in points.</summary>
    public float cellSize = 107;

    /// <summary>Number of icons in the shortest possible chain, up to 10.</summary>
    public int minMatchCount = 3;

    public Board<GyIcon> board;

    /// <summary>Called with the skill that the hero should use, and with the number of icons that the child has linked.</summary>
    public required Action<GySkillType, int> Cast;

    Chain<GyIcon> chain = null!;

    /// <summary>Whether the child can link icons.</summary>
    public bool CanLink
    {
        set => chain.CanPlayerLink = value;
    }

    protected override void OnCreate()
    {
        chain = board.Node.Add(new Chain<GyIcon>(board, (icon, other) => icon.skillType == other.skillType, NewIcon));
        chain.Linked.Add(icon => Select(icon, true));
        chain.Unlinked.Add(icon => Select(icon, false));
        chain.Finished.Add(CastSkillOf);
    }

    public void InitializeGrid()
    {
        CanLink = true;
        chain.MinLength = minMatchCount;
        chain.FillBoard();
    }

    GyIcon NewIcon()
    {
        var randomType = (GySkillType)Random.Range(0, SkillTypeCount);
        return Drawing(new GyIcon { skillType = randomType }, cellSize * 0.9f, cellSize * 0.9f);
    }

    static void Select(GyIcon icon, bool isSelected)
    {
        icon.isSelected = isSelected;
        icon.ScaleTo(isSelected ? 1.08f : 1, 0.08f);
    }

    void CastSkillOf(GyIcon[] linkedIcons)
    {
        foreach (var icon in linkedIcons) icon.ShowBurst();
        Cast(linkedIcons[0].skillType, linkedIcons.Length);
    }
}
