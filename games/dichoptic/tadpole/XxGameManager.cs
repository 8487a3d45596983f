namespace Whale.Dichoptic.Tadpole;

/// <summary>Deals one turn after another: a tadpole below, its mother and two other frogs above, each time in another order.</summary>
public sealed class XxGameManager : Component
{
    static readonly Vector3 TadpolePlace = new(0, -2, 0);
    static readonly Vector3[] FrogPlaces = [new(-4, 2, 0), new(0, 2, 0), new(4, 2, 0)];

    /// <summary>Seconds in which tadpole and mother are happy.</summary>
    public float victoryDisplayTime = 1.5f;

    /// <summary>Of a flower that is still a bud.</summary>
    const float BudSize = 0.35f;

    /// <summary>One opens for each tadpole that has found its mother. When all are open, they begin anew.</summary>
    public Node[] flowers = [];

    public Template tadpolePrefab, frogPrefab;
    public Node startPanel, gamePanel, victoryPanel;
    public Button startButton;

    int openFlowers;

    bool IsWon => victoryPanel.IsActive;

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        CloseFlowers();
    }

    void StartGame()
    {
        gamePanel.Open(back: GoBack);
        CloseFlowers();
        StartNextRound();
    }

    void GoBack()
    {
        if (IsWon) StartNextRound();
        else
        {
            Clear();
            startPanel.Open();
        }
    }

    void StartNextRound()
    {
        Clear();
        victoryPanel.Hide();
        if (openFlowers == flowers.Length) CloseFlowers();
        Look[] looks = [.. Random.Pick(Families.All)];
        Random.Shuffle(looks);
        var places = FrogPlaces.ToArray();
        Random.Shuffle(places);
        tadpolePrefab.Make(Node, TadpolePlace).Get<XxTadpoleController>()!.SetOut(this, looks[0].Tadpole);
        for (var i = 0; i < places.Length; i++) frogPrefab.Make(Node, places[i]).Get<XxFrogController>()!.SitDown(looks[i].Frog, isMother: i == 0);
    }

    void Clear()
    {
        CancelAll();
        foreach (var thing in Node.Children) thing.Destroy();
    }

    void CloseFlowers()
    {
        openFlowers = 0;
        foreach (var flower in flowers) flower.ScaleTo(BudSize, 0.3f);
    }

    void OpenFlower()
    {
        flowers[openFlowers++].ScaleTo(1, 0.6f).Ease(Ease.OutBack);
        if (openFlowers == flowers.Length) Celebrate();
    }

    /// <summary>The tadpole touches a frog. A wrong one sends it back.</summary>
    public void HandleFrogCollision(XxTadpoleController tadpole, XxFrogController frog)
    {
        if (IsWon) return;
        if (frog.isMother)
        {
            victoryPanel.Show();
            Sound.Play(Sounds.Win);
            tadpole.Stay();
            frog.Rejoice();
            OpenFlower();
            After(victoryDisplayTime, StartNextRound);
        }
        else
        {
            Sound.Play(Sounds.Wrong);
            frog.Shake(0.25f);
            tadpole.SwimTo(TadpolePlace);
        }
    }
}
