namespace Whale.Characters;

/// <summary>
/// Shows all characters in a row or a circle on a separate stage. The child drags them to the left and right. The character in the middle
/// steps forward and turns around, and can be bought or picked.
/// </summary>
public sealed class CharacterScroller : Component
{
    /// <summary>Scale of the characters to the left and right of the middle.</summary>
    const float MinScale = 1;

    /// <summary>Scale of the character in the middle.</summary>
    const float MaxScale = 1.5f;

    /// <summary>Distance between two neighbouring characters in a row.</summary>
    const float CharacterSpace = 3;

    // Half the width and half the depth of the circle. It is wider than deep, so that the characters hide each other less.
    const float CircleRadiusX = 6.2f;
    const float CircleRadiusZ = 5;

    /// <summary>Distance by which the character in the middle steps forward.</summary>
    const float MoveForwardAmount = 2;

    /// <summary>Rotation speed of the character in the middle, in degrees per second.</summary>
    const float RotateSpeed = 30;

    /// <summary>
    /// Speed at which a character turns back to its <see cref="RestAngle"/> after leaving the middle, in degrees per second.
    /// </summary>
    const float ResetRotateSpeed = 180;

    /// <summary>At most this many characters pass the middle per second, because they would flash if they rushed past.</summary>
    const float MaxSpeed = 2;

    /// <summary>Seconds by which the characters lag behind the finger, so that they don't flash if it shakes.</summary>
    const float Lag = 0.2f;

    /// <summary>
    /// Largest distance between <see cref="goalIndex"/> and <see cref="middleIndex"/> while the child drags. Because of this limit, the
    /// characters stop soon after several fast swipes.
    /// </summary>
    const float MaxLead = 2;

    /// <summary>
    /// Dragging by this many points moves the row by one character. With this value, the row moves exactly as far as the finger.
    /// </summary>
    const float PointsPerCharacter = 420;

    /// <summary>Distance by which the row can be dragged beyond its first and last character, in characters.</summary>
    const float MaxOvershoot = 0.4f;

    /// <summary>Rotation in degrees at which a character faces the child at a slight angle.</summary>
    const float RestAngle = 155;

    /// <summary>
    /// Position of the stage for the characters. It is so far from the game's world that the game's camera doesn't show it.
    /// </summary>
    static readonly Vector3 StagePosition = new(2000, 0, 0);

    /// <summary>Darkens the characters that the child hasn't bought yet.</summary>
    static readonly Color Shade = new(0.42f, 0.46f, 0.62f);

    /// <summary>A meadow, with a round platform for the character in the middle.</summary>
    static readonly Mesh Floor = Mesh.Join(
        Mesh.Disc.Scaled(60, 1, 60).Painted(Color.Hex("#79BB62")),
        Mesh.Disc.Scaled(26, 1, 26).Moved(0, 0.01f, 0).Painted(Color.Hex("#93CB78")),
        Mesh.Lathe(sides: 32, new(1.9f, 0), new(1.9f, 0.02f), new(1.85f, 0.04f), new(0, 0.04f))
            .Moved(0, 0, -MoveForwardAmount).Painted(Color.Hex("#F2D98F")));

    public Button previousButton, nextButton, selectButton, unlockButton;

    /// <summary>Shown instead of <see cref="unlockButton"/> if the child has too few coins for the character.</summary>
    public Button lockButton;

    /// <summary>All characters, from left to right.</summary>
    readonly List<Figurine> row = [];

    /// <summary>The game's camera, which is hidden while the stage is visible.</summary>
    Camera? gameCamera;

    Node? stage;

    /// <summary>Index of the character in the middle, fractional while the characters move.</summary>
    float middleIndex;

    /// <summary>
    /// Index that <see cref="middleIndex"/> approaches, fractional while the child drags. In a circle, both continue beyond the last
    /// character, and below 0.
    /// </summary>
    float goalIndex;

    /// <summary>Velocity of <see cref="middleIndex"/>, in characters per second.</summary>
    Vector3 velocity;

    /// <summary>A character that the child can buy or pick.</summary>
    /// <param name="Colors">Original colours of the models. Until the child buys the character, the models are darker.</param>
    sealed record Figurine(Character Character, Node Node, (Model Model, Color Color)[] Colors)
    {
        public float Angle { get; set; } = RestAngle;
    }

    public required Action Close { get; init; }

    /// <summary>Whether the characters stand in a circle, not in a row. The first one then follows the last one.</summary>
    public required bool IsCircle { get; init; }

    static CharacterManager Manager => CharacterManager.Instance!;

    /// <summary>
    /// Index of the character that is nearest to the middle, even if the next one is on its way there. The buttons belong
    /// to this character.
    /// </summary>
    int CurrentIndex => Enumerable.Range(0, row.Count).MinBy(index => MathF.Abs(Offset(from: middleIndex, index)));

    protected override void OnStart()
    {
        previousButton.OnClick(() => SnapTo(goalIndex - 1));
        nextButton.OnClick(() => SnapTo(goalIndex + 1));
        selectButton.OnPress(StopAtCurrent);
        unlockButton.OnPress(StopAtCurrent);
        lockButton.OnPress(StopAtCurrent);
        selectButton.OnClick(SelectCharacter);
        unlockButton.OnClick(UnlockCharacter);
        lockButton.OnClick(() => lockButton.MarkWrong());
        BuildStage();
        Enter();
    }

    void BuildStage()
    {
        stage = World.SceneRoot.AddChild("Stage");
        stage.Position = StagePosition;
        stage.Add(new Model { Mesh = Floor });

        var camera = stage.AddChild("Camera").Add(new Camera { IsPerspective = true, FieldOfView = 40, Background = Color.Hex("#BFE6FF") });
        camera.Node.LocalPosition = new(0, 3.6f, -12);
        camera.Node.LocalRotation = Angles.FromEuler(11, 0, 0);

        foreach (var character in Manager.characters) row.Add(AddFigurine(character));
    }

    Figurine AddFigurine(Character character)
    {
        var node = stage!.AddChild(character.Name);
        node.Add(new GroundShadow { Width = 2, Ground = 0.04f });
        character.Look.Instantiate(node);
        var colors = node.GetAllInChildren<Model>().Select(model => (model, model.Tint));
        return new(character, node, [.. colors]);
    }

    protected override void OnEnable()
    {
        // When the page opens for the first time, OnStart still has to build the stage, and then enters it itself.
        if (stage) Enter();
    }

    /// <summary>Shows the stage instead of the game's world, with the chosen character in the middle.</summary>
    void Enter()
    {
        // The stage has a camera of its own.
        gameCamera = World.FindAll<Camera>().Find(camera => camera.Node.Parent != stage);
        if (gameCamera) gameCamera.Node.Hide();
        stage!.Show();
        goalIndex = Manager.CurrentCharacterIndex;
        middleIndex = goalIndex;
        velocity = default;
        Arrange();
    }

    protected override void OnUpdate()
    {
        // SmoothDamp moves points, so both indices become positions on a line.
        var goal = new Vector3(goalIndex, 0, 0);
        var position = new Vector3(middleIndex, 0, 0);
        middleIndex = Glide.SmoothDamp(goal, position, ref velocity, Lag, Time.Delta, MaxSpeed).X;
        Arrange();
    }

    protected override void OnPointerDrag()
    {
        var draggedIndex = goalIndex - Input.PointerDelta.X / PointsPerCharacter;
        goalIndex = Math.Clamp(draggedIndex, middleIndex - MaxLead, middleIndex + MaxLead);
        var lastIndex = row.Count - 1;
        if (!IsCircle) goalIndex = Math.Clamp(goalIndex, -MaxOvershoot, lastIndex + MaxOvershoot);
    }

    protected override void OnPointerDragEnd() => SnapTo(goalIndex);

    /// <summary>
    /// Moves the tapped character to the middle. If it is there already, shows the child the button that buys or picks it.
    /// </summary>
    protected override void OnPointerClick()
    {
        var tappedIndex = IndexAt(Input.PointerPosition);
        if (tappedIndex == CurrentIndex) ButtonFor(row[tappedIndex].Character).PunchScale();
        // In a circle, this leads to the character in the shorter direction, even beyond the last character or below 0.
        var nearestGoal = middleIndex + Offset(from: middleIndex, tappedIndex);
        SnapTo(nearestGoal);
    }

    /// <summary>Returns the index of the character at a point on the screen, or of the nearest one.</summary>
    int IndexAt(Vector2 screenPoint)
    {
        // The character in the middle is large, and hides the one behind it.
        var distanceToMiddle = MathF.Abs(screenPoint.X - Screen.Size.X / 2);
        if (distanceToMiddle < PointsPerCharacter / 2) return CurrentIndex;
        return Enumerable.Range(0, row.Count).MinBy(DistanceTo);

        float DistanceTo(int index) => Vector2.Distance(World.Viewport.ScreenPositionOf(row[index].Node), screenPoint);
    }

    /// <summary>
    /// Moves the character that is nearest to an index to the middle. Beyond the ends of a row, this is the first or the last character.
    /// </summary>
    void SnapTo(float index)
    {
        goalIndex = MathF.Round(index);
        if (!IsCircle) goalIndex = Math.Clamp(goalIndex, 0, row.Count - 1);
        Sound.Play(Sounds.Tick);
    }

    /// <summary>
    /// Stops the moving characters, so that the child buys or picks the one that was in the middle when the finger came down.
    /// </summary>
    void StopAtCurrent()
    {
        goalIndex = MathF.Round(middleIndex);
        velocity = default;
    }

    /// <summary>
    /// Returns the offset from an index to a character, in characters. It is negative if the character is to the left. In a circle, the
    /// offset follows the shorter direction.
    /// </summary>
    float Offset(float from, int index)
    {
        var offset = index - from;
        return IsCircle ? MathF.IEEERemainder(offset, row.Count) : offset;
    }

    void Arrange()
    {
        for (var i = 0; i < row.Count; i++) ArrangeFigurine(row[i], Offset(from: middleIndex, i));
        ShowButtons(row[CurrentIndex].Character);
    }

    /// <param name="offset">Offset from the middle, in characters. Negative to the left.</param>
    void ArrangeFigurine(Figurine figurine, float offset)
    {
        // 1 in the middle, and 0 if the character is at least half a character's distance away.
        var nearness = MathF.Max(0, 1 - MathF.Abs(offset) * 2);
        var node = figurine.Node;
        node.LocalPosition = PositionAt(offset) - new Vector3(0, 0, nearness * MoveForwardAmount);
        node.UniformScale = float.Lerp(MinScale, MaxScale, nearness);

        var isInMiddle = nearness > 0.99f; // The nearness approaches 1 ever more slowly.
        if (isInMiddle)
        {
            figurine.Angle += RotateSpeed * Time.Delta;
        }
        else
        {
            // The character turns back the way it came, even if it has turned by more than half a circle.
            var angleToTurnBack = Angles.Wrap(figurine.Angle - RestAngle);
            figurine.Angle = RestAngle + MathF.Max(0, angleToTurnBack - ResetRotateSpeed * Time.Delta);
        }
        node.LocalRotation = Angles.FromEuler(0, figurine.Angle, 0);

        var isUnlocked = Manager.IsUnlocked(figurine.Character);
        foreach (var (model, color) in figurine.Colors) model.Tint = isUnlocked ? color : color * Shade;
    }

    /// <summary>Returns the position of a character on the stage, before it steps forward.</summary>
    Vector3 PositionAt(float offset)
    {
        if (!IsCircle) return new(offset * CharacterSpace, 0, 0);
        var angle = offset * MathF.Tau / row.Count;
        return new(CircleRadiusX * MathF.Sin(angle), 0, CircleRadiusZ * (1 - MathF.Cos(angle)));
    }

    void ShowButtons(Character character)
    {
        var visibleButton = ButtonFor(character);
        visibleButton.Node.ShowInsteadOf(selectButton.Node, unlockButton.Node, lockButton.Node);
        var showsPrice = visibleButton != selectButton;
        if (showsPrice) visibleButton.SetText($"{character.Price}");
    }

    Button ButtonFor(Character character)
    {
        if (Manager.IsUnlocked(character)) return selectButton;
        var isAffordable = CoinManager.Instance!.Coins >= character.Price;
        return isAffordable ? unlockButton : lockButton;
    }

    void SelectCharacter()
    {
        Manager.Select(CurrentIndex);
        Close();
    }

    void UnlockCharacter()
    {
        if (!Manager.Unlock(row[CurrentIndex].Character)) return;
        Sound.Play(Sounds.LevelUp);
        Celebrate();
    }

    protected override bool OnBack()
    {
        Close();
        return true;
    }

    protected override void OnDisable()
    {
        if (stage) stage.Hide();
        if (gameCamera) gameCamera.Node.Show();
    }
}
