namespace Whale.Kit;

/// <summary>A character that stands, walks, jumps, swings its arm and falls. Its feet are at the lower edge of its area.</summary>
public sealed class Figure : Drawable
{
    const float SwingSeconds = 0.4f;
    const float FallSeconds = 0.7f;

    /// <summary>Speed of the walk cycle at full pace, in radians per second.</summary>
    const float StepSpeed = 14;

    /// <summary>Speed of the breathing, in radians per second.</summary>
    const float BreathSpeed = 2.5f;

    /// <summary>The higher this number, the faster the limbs reach a new posture. At 22, they are halfway after 0.03 seconds.</summary>
    const float Quickness = 22;

    // Proportions of a figure that is one unit high, stands at (0, 0) and looks to the right.
    const float HeadWidth = 0.56f;
    const float ArmLength = 0.17f;
    const float LegLength = 0.15f;
    static readonly Vector2 Neck = new(0, 0.44f);
    static readonly Vector2 Shoulder = new(0.12f, 0.41f);
    static readonly Vector2 Hip = new(0.065f, 0.2f);

    static readonly Color ShoeColor = Color.Hex("#4A3A5E");

    Posture posture = Posture.Standing(breath: 0);

    /// <summary>Walking speed, from 0 to 1.</summary>
    float pace;

    /// <summary>Phase of the walk cycle, in radians.</summary>
    float stepPhase;

    /// <summary>Progress of the last swing of the arm, from 0 to 1.</summary>
    float swingProgress = 1;

    /// <summary>How far the figure has fallen, from 0 (standing) to 1 (lying).</summary>
    float fallProgress;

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

    /// <summary>Whether the figure is falling or lies on the ground.</summary>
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
    /// <param name="forwardAngle">
    /// Direction in which the picture points, in degrees: 45 for a stick whose tip is at the upper right.
    /// </param>
    public Picture Hold(Art art, float forwardAngle)
    {
        var width = Area.Size.Y * 0.36f;
        var picture = Hand.AddChild("Held").At(width * 0.36f, 0).AddPicture(art, width);
        // While the arm hangs down, the object points forwards. When the arm swings, the object rotates with it.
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
    public void SwingArm() => swingProgress = 0;

    /// <summary>Makes the figure fall on its back. It stays there until <see cref="GetUp"/> is called.</summary>
    public void Fall() => HasFallen = true;

    public void GetUp()
    {
        HasFallen = false;
        fallProgress = 0;
    }

    protected override void OnUpdate()
    {
        stepPhase += Time.Delta * pace * StepSpeed;
        swingProgress = MathF.Min(1, swingProgress + Time.Delta / SwingSeconds);
        if (HasFallen) fallProgress = MathF.Min(1, fallProgress + Time.Delta / FallSeconds);
        posture = Posture.Lerp(posture, CurrentGoal(), 1 - MathF.Exp(-Quickness * Time.Delta));
        if (hand) MoveWithArm(hand);
    }

    /// <summary>Returns the posture towards which the figure moves.</summary>
    Posture CurrentGoal()
    {
        if (HasFallen) return Posture.Lying;
        var goal = Posture.Standing(Time.AnimationNow * BreathSpeed);
        if (IsInAir) goal = Posture.Jumping;
        else if (pace > 0) goal = Posture.Walking(stepPhase);
        return IsAiming ? goal with { FrontArm = 90 } : goal;
    }

    void MoveWithArm(Node hand)
    {
        hand.LocalPosition2D = BodyToLocal(Shoulder + LimbDirection(FrontArmAngle) * ArmLength);
        hand.LocalAngle = BodyToLocalAngle(FrontArmAngle);
        hand.LocalScale = new(LooksLeft ? -1 : 1, 1, 1);
    }

    protected override void Draw(Painter painter)
    {
        var darkCoat = Theme.DarkerShade(Coat);
        var darkestCoat = Theme.DarkerShade(darkCoat);
        DrawArm(painter, Shoulder with { X = -Shoulder.X }, posture.BackArm, darkCoat);
        DrawLeg(painter, Hip with { X = -Hip.X }, posture.BackLeg, darkestCoat);
        DrawLeg(painter, Hip, posture.FrontLeg, darkCoat);
        DrawTrunk(painter, darkCoat);
        DrawPicture(painter, Head, Neck + new Vector2(0, HeadWidth * 0.42f), HeadWidth);
        if (Hat != null) DrawPicture(painter, Hat, Neck + new Vector2(0, HeadWidth * 0.87f), HeadWidth * 0.68f);
        DrawArm(painter, Shoulder, FrontArmAngle, Coat);
    }

    void DrawTrunk(Painter painter, Color edgeColor)
    {
        DrawPart(painter, new(0, 0.32f), angle: 0, new(0.32f, 0.32f), edgeColor);
        DrawPart(painter, new(0.01f, 0.335f), angle: 0, new(0.3f, 0.29f), Coat);
        // Two buttons.
        DrawPart(painter, new(0.05f, 0.3f), angle: 0, new(0.03f), Theme.White);
        DrawPart(painter, new(0.05f, 0.36f), angle: 0, new(0.03f), Theme.White);
    }

    void DrawArm(Painter painter, Vector2 shoulder, float angle, Color sleeveColor)
    {
        var arm = LimbDirection(angle) * ArmLength;
        DrawPart(painter, shoulder + arm / 2, angle, new(0.085f, ArmLength + 0.06f), sleeveColor);
        DrawPart(painter, shoulder + arm, angle, new(0.1f), Theme.White);
    }

    void DrawLeg(Painter painter, Vector2 hip, float angle, Color trouserColor)
    {
        var leg = LimbDirection(angle) * LegLength;
        DrawPart(painter, hip + leg / 2, angle, new(0.1f, LegLength + 0.06f), trouserColor);
        DrawPart(painter, hip + leg + new Vector2(0.025f, -0.01f), angle / 2, new(0.15f, 0.08f), ShoeColor);
    }

    /// <summary>Draws a rounded part of the body.</summary>
    /// <param name="center">Centre of the part while the figure stands upright.</param>
    void DrawPart(Painter painter, Vector2 center, float angle, Vector2 size, Color color)
    {
        painter.SetOrigin(BodyToLocal(center), BodyToLocalAngle(angle));
        var fullyRound = Area.Size.Y; // Any radius above half of the part's width makes its ends round.
        painter.RoundedRect(Rect.Around(default, size * Area.Size.Y), fullyRound, color);
    }

    void DrawPicture(Painter painter, Art art, Vector2 center, float width)
    {
        var size = new Vector2(width, width * art.Size.Y / art.Size.X) * Area.Size.Y;
        painter.SetOrigin(BodyToLocal(center), BodyToLocalAngle(0));
        painter.Draw(art, Rect.Around(default, size), isMirrored: LooksLeft);
    }

    /// <summary>Angle of the front arm, in degrees. When the arm swings, it goes up and comes down again.</summary>
    float FrontArmAngle
    {
        get
        {
            const float highestAngle = 165;
            const float upwardFraction = 0.4f;
            if (swingProgress < upwardFraction) return float.Lerp(posture.FrontArm, highestAngle, Ease.Out(swingProgress / upwardFraction));
            var downwardProgress = (swingProgress - upwardFraction) / (1 - upwardFraction);
            return float.Lerp(highestAngle, posture.FrontArm, Ease.Out(downwardProgress));
        }
    }

    /// <summary>
    /// Angle by which the whole figure leans back, in degrees. It leans back when it falls, and slightly forwards when it hits or walks.
    /// </summary>
    float LeanAngle
    {
        get
        {
            var fallAngle = Ease.OutBounce(fallProgress) * 90;
            var swingAngle = MathF.Sin(swingProgress * MathF.PI) * 12;
            var walkAngle = pace > 0 && !HasFallen ? 4 : 0;
            return fallAngle - swingAngle - walkAngle;
        }
    }

    /// <summary>
    /// Returns where a point of the body is now, in the node's local space. The figure may lean, fall or look to the left.
    /// </summary>
    /// <param name="bodyPosition">Position of the point while the figure stands upright and looks to the right.</param>
    Vector2 BodyToLocal(Vector2 bodyPosition)
    {
        var (sine, cosine) = MathF.SinCos(LeanAngle * Angles.ToRadians);
        var position = new Vector2(
            bodyPosition.X * cosine - bodyPosition.Y * sine,
            bodyPosition.X * sine + bodyPosition.Y * cosine);
        // A falling figure rotates about its feet. This offset moves the lying body to the middle of the area and lifts it onto the ground.
        var offsetOfLyingBody = new Vector2(0.45f, 0.24f);
        position += offsetOfLyingBody * Ease.OutBounce(fallProgress);
        if (LooksLeft) position.X = -position.X;
        var feet = new Vector2(Area.Center.X, Area.Min.Y);
        return feet + (position + new Vector2(0, posture.Rise)) * Area.Size.Y;
    }

    float BodyToLocalAngle(float angle)
    {
        var angleWhenLookingRight = angle + LeanAngle;
        return LooksLeft ? -angleWhenLookingRight : angleWhenLookingRight;
    }

    /// <summary>Returns the direction of a limb. At 0 degrees the limb hangs down, and larger angles swing it forwards.</summary>
    static Vector2 LimbDirection(float angle) => Angles.Direction(angle - 90);
}
