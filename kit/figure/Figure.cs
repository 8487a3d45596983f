namespace Whale.Kit;

/// <summary>A character that stands, walks, jumps, swings its arm and falls. Its feet are at the lower edge of its area.</summary>
public sealed class Figure : Drawable
{
    const float HitSeconds = 0.4f;
    const float FallSeconds = 0.7f;

    // Proportions of a figure that is one unit high, stands at (0, 0) and looks to the right.
    const float HeadSize = 0.56f, ArmLength = 0.17f, LegLength = 0.15f;
    static readonly Vector2 Neck = new(0, 0.44f), Shoulder = new(0.12f, 0.41f), Hip = new(0.065f, 0.2f);

    static readonly Color Shoe = Color.Hex("#4A3A5E");

    Posture posture = Posture.Standing(0);
    float pace;
    float steps;
    float hit = 1;
    float fall;
    Node? hand;

    /// <summary>The head: a round face, such as <c>Art.Emoji("fox")</c>.</summary>
    public required Art Head { get; set; }

    public Color Coat { get; set; } = Theme.Blue;

    /// <summary>The hat, such as <c>Art.Emoji("crown")</c>.</summary>
    public Art? Hat { get; set; }

    public bool LooksLeft { get; set; }

    /// <summary>Whether the figure is in the air. If so, it raises its arms.</summary>
    public bool IsInAir { get; set; }

    /// <summary>Whether the figure holds its front arm straight out, for example to aim a bow.</summary>
    public bool IsAiming { get; set; }

    public bool HasFallen { get; private set; }

    /// <summary>The node of the front hand. Held objects are its children, and arrows start at its position.</summary>
    public Node Hand
    {
        get
        {
            if (!hand) hand = Node.AddChild("Hand");
            return hand;
        }
    }

    /// <summary>Puts an object into the figure's front hand, which is the one nearer to the viewer.</summary>
    /// <param name="forwardAngle">Direction in which the picture points, in degrees: 45 for a stick whose tip is at the upper right.</param>
    public Picture Hold(Art art, float forwardAngle)
    {
        var width = Area.Size.Y * 0.36f;
        var picture = Hand.AddChild("Held").At(width * 0.36f, 0).AddPicture(art, width);
        picture.Node.LocalAngle = -forwardAngle;
        return picture;
    }

    /// <summary>Makes the figure walk to the left (-1) or to the right (1), or stand still (0). Values in between are slower.</summary>
    public void Walk(float direction)
    {
        pace = MathF.Abs(direction);
        if (direction != 0) LooksLeft = direction < 0;
    }

    /// <summary>Swings the front arm once, to hit something.</summary>
    public void SwingArm() => hit = 0;

    /// <summary>Makes the figure fall on its back. It stays there until <see cref="GetUp"/> is called.</summary>
    public void Fall() => HasFallen = true;

    public void GetUp() => (HasFallen, fall) = (false, 0);

    protected override void OnUpdate()
    {
        steps += Time.Delta * pace * 14;
        hit = MathF.Min(1, hit + Time.Delta / HitSeconds);
        if (HasFallen) fall = MathF.Min(1, fall + Time.Delta / FallSeconds);
        var goal = HasFallen ? Posture.Lying
            : IsInAir ? Posture.Jumping
            : pace > 0 ? Posture.Walking(steps)
            : Posture.Standing((float)Time.Now * 2.5f);
        if (IsAiming && !HasFallen) goal = goal with { FrontArm = 90 };
        posture = Posture.Lerp(posture, goal, 1 - MathF.Exp(-22 * Time.Delta));
        if (hand) Follow(hand);
    }

    void Follow(Node held)
    {
        var angle = FrontArm;
        held.LocalPosition2D = OnNode(Shoulder + Down(angle) * ArmLength);
        held.LocalAngle = Turned(angle);
        held.LocalScale = new(LooksLeft ? -1 : 1, 1, 1);
    }

    protected override void Draw(Painter painter)
    {
        var (coat, shade) = (Coat, Theme.Edge(Coat));
        Arm(painter, Shoulder with { X = -Shoulder.X }, posture.BackArm, shade);
        Leg(painter, Hip with { X = -Hip.X }, posture.BackLeg, Theme.Edge(shade));
        Leg(painter, Hip, posture.FrontLeg, shade);
        Part(painter, new(0, 0.32f), 0, new(0.32f, 0.32f), shade);
        Part(painter, new(0.01f, 0.335f), 0, new(0.3f, 0.29f), coat);
        foreach (var height in (ReadOnlySpan<float>)[0.3f, 0.36f]) Part(painter, new(0.05f, height), 0, new(0.03f), Theme.White);
        Picture(painter, Head, Neck + new Vector2(0, HeadSize * 0.42f), HeadSize);
        if (Hat != null) Picture(painter, Hat, Neck + new Vector2(0, HeadSize * 0.87f), HeadSize * 0.68f);
        Arm(painter, Shoulder, FrontArm, coat);
    }

    void Arm(Painter painter, Vector2 shoulder, float angle, Color sleeve)
    {
        Part(painter, shoulder + Down(angle) * ArmLength / 2, angle, new(0.085f, ArmLength + 0.06f), sleeve);
        Part(painter, shoulder + Down(angle) * ArmLength, angle, new(0.1f), Theme.White);
    }

    void Leg(Painter painter, Vector2 hip, float angle, Color trousers)
    {
        Part(painter, hip + Down(angle) * LegLength / 2, angle, new(0.1f, LegLength + 0.06f), trousers);
        Part(painter, hip + Down(angle) * LegLength + new Vector2(0.025f, -0.01f), angle / 2, new(0.15f, 0.08f), Shoe);
    }

    /// <summary>Draws a rounded part of the body.</summary>
    /// <param name="at">Centre of the part while the figure stands upright.</param>
    void Part(Painter painter, Vector2 at, float angle, Vector2 size, Color color)
    {
        painter.SetOrigin(OnNode(at), Turned(angle));
        painter.RoundedRect(Rect.Around(default, size * Area.Size.Y), Area.Size.Y, color);
    }

    void Picture(Painter painter, Art art, Vector2 at, float width)
    {
        painter.SetOrigin(OnNode(at), Turned(0));
        painter.Draw(art, Rect.Around(default, new Vector2(width, width * art.Size.Y / art.Size.X) * Area.Size.Y), LooksLeft);
    }

    /// <summary>Angle of the front arm, in degrees. During a hit, the arm goes up and comes down again.</summary>
    float FrontArm => hit < 0.4f
        ? float.Lerp(posture.FrontArm, 165, Ease.Out(hit / 0.4f))
        : float.Lerp(165, posture.FrontArm, Ease.Out((hit - 0.4f) / 0.6f));

    /// <summary>
    /// Angle by which the whole figure leans, in degrees. It leans back when it falls, and slightly forwards when it hits or walks.
    /// </summary>
    float Lean => Ease.OutBounce(fall) * 90 - MathF.Sin(hit * MathF.PI) * 12 - (pace > 0 && !HasFallen ? 4 : 0);

    Vector2 OnNode(Vector2 at)
    {
        var (sine, cosine) = MathF.SinCos(Lean * Angles.ToRadians);
        at = new Vector2(at.X * cosine - at.Y * sine, at.X * sine + at.Y * cosine) + new Vector2(0.45f, 0.24f) * Ease.OutBounce(fall);
        if (LooksLeft) at.X = -at.X;
        return new Vector2(Area.Center.X, Area.Min.Y) + (at + new Vector2(0, posture.Rise)) * Area.Size.Y;
    }

    float Turned(float angle) => LooksLeft ? -angle - Lean : angle + Lean;

    /// <summary>Returns the direction of a limb. At 0 degrees the limb hangs down, and larger angles swing it forwards.</summary>
    static Vector2 Down(float angle) => Angles.Direction(angle - 90);
}
