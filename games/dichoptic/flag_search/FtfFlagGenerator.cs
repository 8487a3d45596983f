namespace Whale.Dichoptic.FlagSearch;

/// <summary>Creates many flags of one country, with a few of another country mixed in.</summary>
public sealed class FtfFlagGenerator : Component
{
    /// <summary>Number of flags in a row.</summary>
    public int columns = 10;

    /// <summary>Size of a flag in points. If there isn't enough room on the wall, all flags are smaller.</summary>
    public Vector2 flagSize = new(168, 126);

    /// <summary>Probability that the wanted flag looks similar to the others. In the first round it never does.</summary>
    public float similarFlagProbability = 0.3f;

    public Node flagsContainer;

    /// <summary>Whether there was a round before.</summary>
    bool hasPlayed;

    public IEnumerable<FtfFlag> Flags => flagsContainer.GetAllInChildren<FtfFlag>();

    /// <summary>Creates the flags, and returns the one that the child has to find.</summary>
    public Art GenerateFlags(int totalCount, int targetCount, FtfGameManager game)
    {
        ClearFlags();
        FitToWall(totalCount);
        var areSimilar = hasPlayed && Random.Chance(similarFlagProbability);
        hasPlayed = true;
        string[] countries = areSimilar ? [.. Random.Pick(Countries.LookAlikes)] : [.. Countries.All];
        Random.Shuffle(countries);
        var targetArt = Art.Flag(countries[0]);
        var otherArt = Art.Flag(countries[1]);

        // Each place gets a random rank. The places with the lowest ranks get the wanted flag.
        var ranks = Enumerable.Range(0, totalCount).ToArray();
        Random.Shuffle(ranks);
        for (var i = 0; i < totalCount; i++)
        {
            var isTarget = ranks[i] < targetCount;
            var picture = new FlagPicture { Flag = isTarget ? targetArt : otherArt };
            flagsContainer.AddElement(Drawing(picture, flagSize.X, flagSize.Y));
            picture.Node.Add(new FtfFlag { game = game, isTargetFlag = isTarget });

            // The flags appear one after the other, beginning in the top left corner.
            var (row, column) = Math.DivRem(i, columns);
            picture.Node.UniformScale = 0;
            picture.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay((column + row) * 0.02f);
        }
        return targetArt;
    }

    /// <summary>Arranges the flags in columns, and scales all of them down if this many don't fit below the clock.</summary>
    void FitToWall(int flagCount)
    {
        var rows = (flagCount + columns - 1) / columns; // rounded up
        var layout = flagsContainer.Get<Layout>()!;
        layout.Columns = columns;
        var gap = layout.Gap;
        var size = (flagSize + gap) * new Vector2(columns, rows) - gap;
        var scale = BoardArea.Bounds.Size / size;
        flagsContainer.UniformScale = MathF.Min(1, MathF.Min(scale.X, scale.Y));
    }

    public void ClearFlags()
    {
        foreach (var flag in flagsContainer.Children) flag.Destroy();
    }
}
