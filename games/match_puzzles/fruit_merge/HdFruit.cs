namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>A fruit. The player drops it from the top, and it merges with the first fruit of its kind that it touches.</summary>
public sealed class HdFruit : Component
{
    const float MERGE_COOLDOWN = 0.5f;

    /// <summary>
    /// Seconds for which a fruit may stay above the dashed line before the round ends. Meanwhile it can still fall back or merge.
    /// </summary>
    const float Patience = 1;

    /// <summary>A fruit trembles at full strength if a collision changes its speed by at least this many units per second.</summary>
    const float HardPush = 3;

    /// <summary>
    /// A falling fruit has landed if the <c>Y</c> of the contact normal is greater than this. Touching a wall doesn't count.
    /// </summary>
    const float Carrying = 0.5f;

    public FruitType fruitType;
    public required HdGameManager game;

    /// <summary>Node with the picture of the fruit. The picture wobbles like jelly, while the collider stays round.</summary>
    public required Node Look { get; init; }

    Body2D body = null!;
    double createdAt, lowAt;

    public int scoreValue => FruitKind.Of(fruitType).Score;

    /// <summary>Whether the fruit can merge. It can't while the player holds it, or right after it has been dropped.</summary>
    public bool canMerge { get; private set; } = true;

    /// <summary>Whether the fruit has been dropped but hasn't landed yet.</summary>
    public bool isFalling { get; private set; }

    float timeSinceCreation => (float)(Time.Now - createdAt);

    public static FruitType GetNextFruitType(FruitType type) => type == FruitType.Watermelon ? type : type + 1;

    protected override void OnCreate()
    {
        body = Node.Get<Body2D>()!;
        createdAt = lowAt = Time.Now;
    }

    /// <summary>Sets whether the player holds the fruit. A held fruit doesn't fall or collide.</summary>
    public void SetControlled(bool controlled)
    {
        body.IsEnabled = !controlled;
        canMerge = false;
        isFalling = !controlled;
        if (controlled) Swell(from: 0);
        else After(MERGE_COOLDOWN, EnableMerge);
    }

    public bool StaysAbove(float height)
    {
        if (!canMerge || Node.Position.Y <= height) lowAt = Time.Now;
        return Time.Now - lowAt >= Patience;
    }

    void EnableMerge() => canMerge = true;

    /// <summary>Lets a merged fruit grow from the size of the two smaller fruits to its own. It pushes its neighbours aside.</summary>
    public void GrowFrom(FruitType smaller)
    {
        Swell(from: FruitKind.Of(smaller).Radius / FruitKind.Of(fruitType).Radius);
        Tremble(1);
    }

    void Swell(float from)
    {
        Node.UniformScale = from;
        Node.ScaleTo(1, 0.2f);
    }

    void Tremble(float strength)
    {
        Look.StopTweens();
        Look.Animate(1, 0, 0.6f, left =>
        {
            var bulge = 0.18f * strength * left * MathF.Sin(left * 20);
            Look.LocalScale = new Vector3(1 + bulge, 1 - bulge, 1);
        }).Ease(Ease.Linear);
    }

    protected override void OnContactStart(Contact contact)
    {
        var push = contact.Impulse / body.Mass / HardPush;
        if (push > 0.3f) Tremble(MathF.Min(push, 1));
        if (isFalling && contact.Normal.Y > Carrying && contact.OtherNode.Get<HdFruit>()?.fruitType != fruitType) Miss();
        Meet(contact.OtherNode);
    }

    void Miss()
    {
        isFalling = false;
        game.EndStreak();
    }

    /// <summary>Merges two touching fruits that were too new to merge when they first touched.</summary>
    protected override void OnContact(Contact contact) => Meet(contact.OtherNode);

    void Meet(Node node)
    {
        if (canMerge && timeSinceCreation >= MERGE_COOLDOWN && node.Get<HdFruit>() is { } other && IsValidMergeTarget(other))
            game.MergeFruits(this, other);
    }

    bool IsValidMergeTarget(HdFruit other) => other.fruitType == fruitType && other.canMerge;
}
