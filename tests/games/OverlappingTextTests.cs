namespace Whale.Tests.Games;

public class OverlappingTextTests
{
    /// <summary>Two texts may overlap by this many screen points, because the edge of a label is empty.</summary>
    const float EmptyEdge = 10;

    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void Texts_do_not_overlap_when_a_round_has_begun(string game)
    {
        var play = GameTrial.Open(game).Play.Wait(1);
        var labels = play.World.FindAll<Label>().FindAll(label => !string.IsNullOrWhiteSpace(label.Text));
        // Each text is compared only with those before it, so each pair appears once.
        var overlaps =
            from label in labels
            from earlierLabel in labels.TakeWhile(other => other != label)
            where Overlap(earlierLabel, label)
            select $"\"{earlierLabel.Text}\" and \"{label.Text}\"";
        Assert.Empty(overlaps);
    }

    static bool Overlap(Label first, Label second)
    {
        var firstArea = VisibleArea.OnCanvas(first.Node).Grown(-EmptyEdge / 2);
        var secondArea = VisibleArea.OnCanvas(second.Node).Grown(-EmptyEdge / 2);
        return firstArea.Overlaps(secondArea);
    }
}
