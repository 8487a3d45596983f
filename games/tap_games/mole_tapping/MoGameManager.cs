namespace Whale.TapGames.MoleTapping;

/// <summary>Lets moles look out of their holes, at most three at a time, until the child leaves.</summary>
public sealed class MoGameManager : Game
{
    const int maxActiveMoles = 3;
    const float specialMoleChance = 0.3f;

    /// <summary>Distance between neighbouring holes in a row, and between neighbouring rows.</summary>
    const float HoleGap = 1.5f;

    /// <summary>Number of holes in each row, from back to front.</summary>
    static readonly int[] Rows = [3, 5, 7];

    public Template moleHolePrefab, molePrefab, specialMolePrefab;
    public Hammer hammer;
    public Label scoreText;

    /// <summary>Seconds between moles.</summary>
    public float minSpawnInterval = 0.5f, maxSpawnInterval = 2;

    readonly List<Node> moleHoles = [];

    public int currentScore { get; private set; }

    List<MoMole> ActiveMoles => Node.GetAllInChildren<MoMole>();

    protected override void OnCreate() => SpawnMoleHoles();

    protected override void ResetRound()
    {
        foreach (var mole in ActiveMoles) mole.Node.Destroy();
        ShowScore(0);
    }

    protected override void Begin() => Run(SpawnMolesRoutine());

    void ShowScore(int score) => scoreText.Text = $"{currentScore = score}";

    void SpawnMoleHoles()
    {
        for (var row = 0; row < Rows.Length; row++)
            for (var column = 0; column < Rows[row]; column++)
            {
                var position = new Vector3((column - (Rows[row] - 1) / 2f) * HoleGap, 1 - row * HoleGap, 0);
                var hole = moleHolePrefab.Instantiate(Node, position).Named($"MoleHole_Row{row}_Col{column}");
                Stack(hole, row * 3);
                Stack(hole.FindChild("Front")!, row * 3 + 2);
                moleHoles.Add(hole);
            }
    }

    static void Stack(Node node, int order) => node.GetInChildren<Picture>()!.Order = order;

    IEnumerator<Wait> SpawnMolesRoutine()
    {
        while (true)
        {
            if (ActiveMoles.Count < maxActiveMoles) SpawnMole();
            yield return Wait.Seconds(Random.Range(minSpawnInterval, maxSpawnInterval));
        }
    }

    void SpawnMole()
    {
        var hole = Random.Pick(moleHoles.FindAll(hole => hole.GetInChildren<MoMole>() == null));
        var isSpecial = Random.Chance(specialMoleChance);
        var mole = (isSpecial ? specialMolePrefab : molePrefab).Instantiate(hole).Get<MoMole>()!;
        (mole.IsSpecial, mole.game) = (isSpecial, this);
        Stack(mole.Node, hole.Get<Picture>()!.Order + 1);
    }

    public void ProcessMoleHit(MoMole mole)
    {
        var points = mole.IsSpecial ? 200 : 100;
        ShowScore(currentScore + points);
        scoreText.PunchScale();
        mole.ShowFloatingText($"+{points}", mole.IsSpecial ? Theme.Yellow : Theme.White);
        Sound.Play(Sounds.Hit);
        if (mole.IsSpecial) Sound.Play(Sounds.Coin);
    }

    /// <summary>Strikes wherever a finger comes down, even if another finger already rests on the display.</summary>
    protected override void OnUpdate()
    {
        foreach (var finger in World.Pointer.Touches)
            if (finger.WasPressed && IsPlaying && !IsCoolingDown) Strike(World.Pointer.ScreenToWorld(finger.Point));
    }

    /// <summary>Brings the hammer down. If it hits no mole, the hammer is stuck for a moment.</summary>
    void Strike(Vector2 position)
    {
        var mole = World.Physics2D.OverlapPoint(position).Select(hole => hole.Node.GetInChildren<MoMole>()).FirstOrDefault(mole => mole);
        hammer.Strike(position, hits: mole);
        if (mole) mole.BeHit();
        else Miss(position);
    }

    void Miss(Vector2 position)
    {
        Burst.ShowAt(World.SceneRoot, new(position, 0), BurstLook.Puff, Theme.White, 1.2f).Order = 15;
        Sound.Play(Sounds.Land);
        CoolDown(Hammer.StuckSeconds);
    }
}
