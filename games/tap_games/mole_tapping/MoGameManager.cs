namespace Whale.TapGames.MoleTapping;

/// <summary>Lets moles look out of their holes, a few at a time, until the child leaves.</summary>
public sealed class MoGameManager : Game
{
    const int MolePoints = 100;
    const int SpecialMolePoints = 200;

    /// <summary>Distance between neighbouring holes in a row, and between neighbouring rows.</summary>
    const float HoleDistance = 1.5f;

    const float BackRowY = 1;

    /// <summary>In each row, three pictures overlap: the hole, the mole in it, and the front edge of the hole.</summary>
    const int PicturesPerRow = 3;

    /// <summary>Number of holes in each row, from back to front. The plants leave no room for more.</summary>
    public int[] holesPerRow = [3, 5, 7];

    /// <summary>While this many moles are out of their holes, no other one comes up.</summary>
    public int maxActiveMoles = 3;

    /// <summary>Shortest time between two moles, in seconds.</summary>
    public float minSpawnInterval = 0.5f;

    /// <summary>Longest time between two moles, in seconds.</summary>
    public float maxSpawnInterval = 2;

    /// <summary>Probability that a new mole is golden.</summary>
    public float specialMoleChance = 0.3f;

    public Template moleHolePrefab, molePrefab;

    /// <summary>The golden mole, which counts double.</summary>
    public Template specialMolePrefab;

    public Hammer hammer;
    public Label scoreText;

    readonly List<Node> moleHoles = [];

    public int currentScore { get; private set; }

    List<MoMole> ActiveMoles => Node.GetAllInChildren<MoMole>();

    protected override void OnCreate() => SpawnMoleHoles();

    void SpawnMoleHoles()
    {
        for (var row = 0; row < holesPerRow.Length; row++)
        {
            for (var column = 0; column < holesPerRow[row]; column++) SpawnMoleHole(row, column);
        }
    }

    void SpawnMoleHole(int row, int column)
    {
        var middleColumn = (holesPerRow[row] - 1) / 2f;
        var position = new Vector3((column - middleColumn) * HoleDistance, BackRowY - row * HoleDistance, 0);
        var hole = moleHolePrefab.Instantiate(Node, position).Named($"MoleHole_Row{row}_Col{column}");
        var holeOrder = row * PicturesPerRow;
        SetOrder(hole, holeOrder);
        SetOrder(hole.FindChild("Front")!, holeOrder + 2);
        moleHoles.Add(hole);
    }

    static void SetOrder(Node node, int order) => node.GetInChildren<Picture>()!.Order = order;

    protected override void ResetRound()
    {
        foreach (var mole in ActiveMoles) mole.Node.Destroy();
        SetScore(0);
    }

    void SetScore(int score)
    {
        currentScore = score;
        scoreText.Text = $"{score}";
    }

    protected override void Begin() => Run(SpawnMolesRoutine());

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
        var emptyHoles = moleHoles.FindAll(hole => hole.GetInChildren<MoMole>() == null);
        if (emptyHoles.Count == 0) return;
        var hole = Random.Pick(emptyHoles);
        var isSpecial = Random.Chance(specialMoleChance);
        var prefab = isSpecial ? specialMolePrefab : molePrefab;
        var mole = prefab.Instantiate(hole).Get<MoMole>()!;
        mole.IsSpecial = isSpecial;
        mole.game = this;
        SetOrder(mole.Node, hole.Get<Picture>()!.Order + 1);
    }

    /// <summary>Strikes wherever a finger comes down, even if another finger already rests on the display.</summary>
    protected override void OnUpdate()
    {
        foreach (var finger in World.Pointer.FingersInWorld)
        {
            if (finger.WasPressed && IsPlaying) Strike(World.Viewport.ScreenToWorld(finger.Point));
        }
    }

    void Strike(Vector2 position)
    {
        hammer.Strike(position);
        if (MoleAt(position) is { isClickable: true } mole) mole.BeHit(); // calls ProcessMoleHit
        else Miss(position);
    }

    /// <summary>Returns the mole in the hole at this position, even if the mole is still coming up or already going down.</summary>
    MoMole? MoleAt(Vector2 position)
    {
        var holes = World.Physics2D.OverlapPoint(position);
        var moles = holes.Select(hole => hole.Node.GetInChildren<MoMole>()).OfType<MoMole>();
        return moles.FirstOrDefault();
    }

    void Miss(Vector2 position)
    {
        var dust = Burst.ShowAt(World.SceneRoot, new(position, 0), BurstLook.Puff, Theme.White, width: 1.2f);
        dust.Order = 15; // in front of all holes, but behind the hammer
        Sound.Play(Sounds.Land);
    }

    public void ProcessMoleHit(MoMole mole)
    {
        var points = mole.IsSpecial ? SpecialMolePoints : MolePoints;
        SetScore(currentScore + points);
        scoreText.PunchScale();
        mole.ShowFloatingText($"+{points}", mole.IsSpecial ? Theme.Yellow : Theme.White);
        Sound.Play(Sounds.Hit);
        if (mole.IsSpecial) Sound.Play(Sounds.Coin);
    }
}
