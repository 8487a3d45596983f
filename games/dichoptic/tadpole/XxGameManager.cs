namespace Whale.Dichoptic.Tadpole;

/// <summary>
/// Sets up one round after another: a tadpole at the bottom, and above it its mother and two other frogs in random order.
/// </summary>
public sealed class XxGameManager : Game
{
    static readonly Vector3 TadpolePosition = new(0, -2, 0);
    static readonly Vector3[] FrogPositions = [new(-4, 2, 0), new(0, 2, 0), new(4, 2, 0)];

    /// <summary>Seconds for which the tadpole and its mother celebrate.</summary>
    const float victoryDisplayTime = 1.5f;

    public Template tadpolePrefab, frogPrefab;
    public Node victoryPanel;
    public Flowers flowers;

    bool hasErred;

    protected override void ResetRound()
    {
        victoryPanel.Hide();
        foreach (var node in Node.Children) node.Destroy();
    }

    protected override void Begin()
    {
        hasErred = false;
        FrogLook[] looks = [.. Random.Pick(Families.All)];
        Random.Shuffle(looks);
        var positions = FrogPositions.ToArray();
        Random.Shuffle(positions);
        tadpolePrefab.Instantiate(Node, TadpolePosition).Get<XxTadpoleController>()!.SetOut(this, looks[0].Tadpole);
        for (var i = 0; i < positions.Length; i++) frogPrefab.Instantiate(Node, positions[i]).Get<XxFrogController>()!.SitDown(looks[i].Frog, isMother: i == 0);
    }

    /// <summary>Ends the round if the tadpole has reached its mother. Any other frog sends it back.</summary>
    public void HandleFrogCollision(XxTadpoleController tadpole, XxFrogController frog)
    {
        if (!IsPlaying) return;
        if (frog.isMother)
        {
            victoryPanel.Show();
            Sound.Play(Sounds.Win);
            tadpole.Stay();
            frog.Rejoice();
            if (hasErred) flowers.OpenHalf();
            else flowers.OpenNext();
            End(Play, victoryDisplayTime);
        }
        else
        {
            hasErred = true;
            frog.MarkWrong();
            tadpole.SwimTo(TadpolePosition);
        }
    }
}
