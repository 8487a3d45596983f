namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>A fruit. The player drops it from the top, and it merges with the first fruit of its kind that it touches.</summary>
public sealed class HdFruit : Component
{
    /// <summary>Seconds until a fruit can merge, after it has been created or dropped.</summary>
    const float MERGE_COOLDOWN = 0.5f;

    /// <summary>
    /// Seconds for which a fruit may stay above the dashed line before the round ends. Meanwhile it can still fall back or merge.
    /// </summary>
    const float MaxSecondsAboveLine = 1;

    /// <summary>A fruit trembles at full strength if a collision changes its speed by at least this many units per second.</summary>
    const float HardImpact = 3;

    /// <summary>
    /// A falling fruit has landed if the <c>Y</c> of the contact normal is greater than this. Touching a wall doesn't count.
    /// </summary>
    const float MinLandingNormalY = 0.5f;

    public FruitType fruitType;
    public required HdGameManager game;

    /// <summary>Node with the picture of the fruit. The picture wobbles like jelly, while the collider stays round.</summary>
    public required Node Look { get; init; }

    Body2D body = null!;
    double creationTime;

    /// <summary>
    /// Time at which the fruit was last below the dashed line. A fruit that the player holds or has just dropped counts as below the line.
    /// </summary>
    double lastTimeBelowLine;

    public int scoreValue => FruitKind.Of(fruitType).Score;

    /// <summary>
    /// Whether another fruit can merge with this one. It can't while the player holds this fruit, or right after it has been dropped.
    /// </summary>
    public bool canMerge { get; private set; } = true;

    /// <summary>Whether the fruit can start a merge. A fruit that has just come from a merge can't do so yet.</summary>
    bool CanStartMerge => canMerge && timeSinceCreation >= MERGE_COOLDOWN;

    /// <summary>
    /// Whether the fruit has been dropped, but hasn't landed on the floor or on another kind of fruit yet. Its merge is then a direct hit.
    /// </summary>
    public bool isFalling { get; private set; }

    /// <summary>Whether the fruit has been above the dashed line for too long, so that the round ends.</summary>
    public bool IsTooHigh => Time.Now - lastTimeBelowLine >= MaxSecondsAboveLine;

    float timeSinceCreation => (float)(Time.Now - creationTime);

    public static FruitType GetNextFruitType(FruitType type) => type == FruitType.Watermelon ? type : type + 1;

    protected override void OnCreate()
    {
        body = Node.Get<Body2D>()!;
        creationTime = Time.Now;
        lastTimeBelowLine = Time.Now;
    }

    /// <summary>Sets whether the player holds the fruit. A held fruit doesn't fall or collide.</summary>
    public void SetControlled(bool controlled)
    {
        body.IsEnabled = !controlled;
        canMerge = false;
        isFalling = !controlled;
        if (controlled) Swell(fromScale: 0);
        else After(MERGE_COOLDOWN, EnableMerge);
    }

    void EnableMerge() => canMerge = true;

    /// <summary>Checks whether the fruit is above the dashed line. Has to be called regularly, because it measures for how long.</summary>
    public void CheckHeight(float lineY)
    {
        if (!canMerge || Node.Position.Y <= lineY) lastTimeBelowLine = Time.Now;
    }

    /// <summary>Lets a merged fruit grow from the size of the two smaller fruits to its own. It pushes its neighbours aside.</summary>
    public void GrowFrom(FruitType smallerType)
    {
        Swell(fromScale: FruitKind.Of(smallerType).Radius / FruitKind.Of(fruitType).Radius);
        Tremble(1);
    }

    void Swell(float fromScale)
    {
        Node.UniformScale = fromScale;
        Node.ScaleTo(1, 0.2f);
    }

    /// <summary>Lets the fruit alternately get wider and taller, until it comes to rest.</summary>
    /// <param name="strength">From 0 to 1.</param>
    void Tremble(float strength)
    {
        Look.StopTweens();
        Look.Animate(from: 1, to: 0, 0.6f, remainingStrength =>
        {
            // While the strength falls from 1 to 0, the sine runs through several swings.
            var swing = MathF.Sin(remainingStrength * 20);
            var bulge = 0.18f * strength * remainingStrength * swing;
            Look.LocalScale = new Vector3(1 + bulge, 1 - bulge, 1);
        }).Ease(Ease.Linear);
    }

    protected override void OnContactStart(Contact contact)
    {
        var speedChange = contact.Impulse / body.Mass;
        var impactStrength = speedChange / HardImpact;
        var isNoticeable = impactStrength > 0.3f;
        if (isNoticeable) Tremble(MathF.Min(impactStrength, 1));

        var isLanding = isFalling && contact.Normal.Y > MinLandingNormalY;
        var isDirectHit = contact.OtherNode.Get<HdFruit>()?.fruitType == fruitType;
        if (isLanding && !isDirectHit) Miss();

        MergeIfPossible(contact.OtherNode);
    }

    /// <summary>Ends the streak, because the fruit has landed on the floor or on a fruit of another kind.</summary>
    void Miss()
    {
        isFalling = false;
        game.EndStreak();
    }

    /// <summary>Merges two touching fruits that were too new to merge when they first touched.</summary>
    protected override void OnContact(Contact contact) => MergeIfPossible(contact.OtherNode);

    void MergeIfPossible(Node node)
    {
        if (!CanStartMerge) return;
        if (node.Get<HdFruit>() is { } other && IsValidMergeTarget(other)) game.MergeFruits(this, other);
    }

    /// <summary>
    /// Returns whether this fruit can merge with another one. Even a fruit that has just come from a merge can be the other one.
    /// </summary>
    bool IsValidMergeTarget(HdFruit other) => other.fruitType == fruitType && other.canMerge;
}
