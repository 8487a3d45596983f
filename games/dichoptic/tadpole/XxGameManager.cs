namespace Whale.Dichoptic.Tadpole;

/// <summary>
/// Sets up one round after another: a tadpole at the bottom, and above it its mother and two other frogs in random order.
/// </summary>
public sealed class XxGameManager : Game
{
    static readonly Vector3 TadpolePosition = new(0, -2, 0);
    static readonly Vector3[] FrogPositions = [new(-4, 2, 0), new(0, 2, 0), new(4, 2, 0)];

    /// <summary>Seconds for which the tadpole and its mother celebrate.</summary>
    public float victoryDisplayTime = 1.5f;

    public Template tadpolePrefab, frogPrefab;
    public Node victoryPanel;

    /// <summary>A flower opens in each round, but only halfway if the child has made a mistake.</summary>
    public Flowers flowers;

    /// <summary>Whether the child has led the tadpole to a wrong frog in this round.</summary>
    bool hasErred;

    protected override void ResetRound()
    {
        victoryPanel.Hide();
        foreach (var animal in Node.Children) animal.Destroy();
    }

    protected override void Begin()
    {
        hasErred = false;
        FrogLook[] looks = [.. Random.Pick(SimilarFrogs.Groups)];
        Random.Shuffle(looks);
        var positions = FrogPositions.ToArray();
        Random.Shuffle(positions);

        // The first frog is the mother, so the tadpole looks like her.
        var tadpole = tadpolePrefab.Instantiate(Node, TadpolePosition).Get<XxTadpoleController>()!;
        tadpole.Appear(this, looks[0].Tadpole);
        for (var i = 0; i < positions.Length; i++)
        {
            var frog = frogPrefab.Instantiate(Node, positions[i]).Get<XxFrogController>()!;
            frog.SitDown(looks[i].Frog, isMother: i == 0);
        }
    }

    /// <summary>Ends the round if the tadpole has reached its mother. Any other frog sends it back.</summary>
    public void HandleFrogCollision(XxTadpoleController tadpole, XxFrogController frog)
    {
        if (!IsPlaying) return;
        if (!frog.isMother)
        {
            hasErred = true;
            frog.MarkWrong();
            tadpole.SwimBackTo(TadpolePosition);
            return;
        }

        victoryPanel.Show();
        Sound.Play(Sounds.Win);
        tadpole.StayWithMother();
        frog.JumpForJoy();
        if (hasErred) flowers.OpenHalf();
        else flowers.OpenNext();
        End(next: Play, after: victoryDisplayTime);
    }
}
