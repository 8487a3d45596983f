namespace Whale.Dichoptic.FlagSearch;

/// <summary>Creates many flags of one country, with a few of another country mixed in.</summary>
public sealed class FtfFlagGenerator : Component
{
    public const int Columns = 10;

    static readonly Vector2 FlagSize = new(168, 126);

    /// <summary>Probability that the wanted flag looks similar to the others. In the first round it never does.</summary>
    const float similarFlagProbability = 0.3f;

    public Node flagsContainer;

    bool hasBegun;

    public IEnumerable<FtfFlag> Flags => flagsContainer.GetAllInChildren<FtfFlag>();

    /// <summary>Creates the flags, and returns the one that the child has to find.</summary>
    public Art GenerateFlags(int totalCount, int targetCount, FtfGameManager game)
    {
        ClearFlags();
        var areAlike = hasBegun && Random.Chance(similarFlagProbability);
        hasBegun = true;
        var countries = areAlike ? Random.Pick(Countries.LookAlikes).ToArray() : [.. Countries.All];
        Random.Shuffle(countries);
        var (target, common) = (Art.Flag(countries[0]), Art.Flag(countries[1]));
        var indices = Enumerable.Range(0, totalCount).ToArray();
        Random.Shuffle(indices);
        for (var i = 0; i < totalCount; i++)
        {
            var isTarget = indices[i] < targetCount;
            var flag = flagsContainer.AddElement(Drawing(new FlagPicture { Flag = isTarget ? target : common }, FlagSize.X, FlagSize.Y));
            flag.With(new FtfFlag { game = game, isTargetFlag = isTarget }).Node.UniformScale = 0;
            flag.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay((i % Columns + i / Columns) * 0.02f);
        }
        return target;
    }

    public void ClearFlags()
    {
        foreach (var flag in flagsContainer.Children) flag.Destroy();
    }
}
