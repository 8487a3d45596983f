namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>A fruit: held at the top, dropped, and merged with the first of its kind that it touches.</summary>
public sealed class HdFruit : Component
{
    const float MERGE_COOLDOWN = 0.5f;

    /// <summary>Seconds above the line that end the game. Until then it may fall back or merge.</summary>
    const float Patience = 1;

    /// <summary>A push that leaves a fruit of its mass trembling.</summary>
    const float HardPush = 3;

    /// <summary>How steeply something holds a fruit from below. What it only brushes against in its fall doesn't.</summary>
    const float Carrying = 0.5f;

    public FruitType fruitType;
    public required HdGameManager game;

    /// <summary>What is seen of the fruit. It trembles like jelly, while the body stays round.</summary>
    public required Node Look { get; init; }

    Body2D body = null!;
    double createdAt, lowAt;

    public int scoreValue => FruitKind.Of(fruitType).Score;

    /// <summary>Not while the player holds it, nor right after the drop.</summary>
    public bool canMerge { get; private set; } = true;

    /// <summary>Dropped, and hasn't come to lie on another kind.</summary>
    public bool isFalling { get; private set; }

    float timeSinceCreation => (float)(Time.Now - createdAt);

    public static FruitType GetNextFruitType(FruitType type) => type == FruitType.Watermelon ? type : type + 1;

    protected override void OnCreate()
    {
        body = Node.Get<Body2D>()!;
        createdAt = lowAt = Time.Now;
    }

    /// <summary>While the player holds it, it neither falls nor touches anything.</summary>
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

    /// <summary>Grows out of two smaller ones and pushes its neighbours aside.</summary>
    public void GrowFrom(FruitType smaller)
    {
        Swell(from: FruitKind.Of(smaller).Radius / FruitKind.Of(fruitType).Radius);
        Tremble(1);
    }

    void Swell(float from)
    {
        Node.Zoom = from;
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
        if (isFalling && contact.Normal.Y > Carrying && contact.Node.Get<HdFruit>()?.fruitType != fruitType) Miss();
        Meet(contact.Node);
    }

    void Miss()
    {
        isFalling = false;
        game.EndStreak();
    }

    /// <summary>Two that lie together since before they could merge do it as soon as they can.</summary>
    protected override void OnContact(Contact contact) => Meet(contact.Node);

    void Meet(Node node)
    {
        if (canMerge && timeSinceCreation >= MERGE_COOLDOWN && node.Get<HdFruit>() is { } other && IsValidMergeTarget(other))
            game.MergeFruits(this, other);
    }

    bool IsValidMergeTarget(HdFruit other) => other.fruitType == fruitType && other.canMerge;
}
