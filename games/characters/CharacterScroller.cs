namespace Whale.Characters;

/// <summary>
/// Shows all characters in a row or a circle on a separate stage. The child drags them to the left and right. The character in the middle
/// steps forward and turns around, and can be bought or picked.
/// </summary>
public sealed class CharacterScroller : Component
{
    /// <summary>The circle's depth divided by its width. It is wider than deep, so that the characters hide each other less.</summary>
    const float CircleDepthToWidth = 5 / 6.2f;

    /// <summary>At most this many characters pass the middle per second, because they would flash if they rushed past.</summary>
    const float MaxSpeed = 2;

    /// <summary>
    /// Largest distance between <see cref="goalIndex"/> and <see cref="middleIndex"/> while the child drags. Because of this limit, the
    /// characters stop soon after several fast swipes.
    /// </summary>
    const float MaxLead = 2;

    /// <summary>
    /// Dragging by this many points moves the row by one unit. With this value, the row moves exactly as far as the finger.
    /// </summary>
    const float PointsPerUnit = 140;

    /// <summary>Distance by which the row can be dragged beyond its first and last character, in characters.</summary>
    const float MaxOvershoot = 0.4f;

    /// <summary>
    /// Position of the stage for the characters. It is so far from the game's world that the game's camera doesn't show it.
    /// </summary>
    static readonly Vector3 StagePosition = new(2000, 0, 0);

    static readonly Mesh Meadow = Mesh.Join(
        Mesh.Disc.Scaled(60, 1, 60).Painted(Color.Hex("#79BB62")),
        Mesh.Disc.Scaled(26, 1, 26).Moved(0, 0.01f, 0).Painted(Color.Hex("#93CB78")));

    /// <summary>The round platform below the character in the middle.</summary>
    static readonly Mesh Platform =
        Mesh.Lathe(sides: 32, new(1.9f, 0), new(1.9f, 0.02f), new(1.85f, 0.04f), new(0, 0.04f)).Painted(Color.Hex("#F2D98F"));

    /// <summary>Scale of the characters to the left and right of the middle.</summary>
    public float minScale = 1;

    /// <summary>Scale of the character in the middle.</summary>
    public float maxScale = 1.5f;

    /// <summary>Distance between two neighbouring characters in a row.</summary>
    public float characterSpace = 3;

    /// <summary>Half the width of the circle, if the characters stand in one.</summary>
    public float characterScrollerRadius = 6.2f;

    /// <summary>Distance by which the character in the middle steps forward.</summary>
    public float moveForwardAmount = 2;

    /// <summary>
    /// Seconds by which the characters lag behind the finger and then snap into place. Much shorter times aren't safe, because the
    /// characters flash if the finger shakes.
    /// </summary>
    public float snapTime = 0.2f;

    /// <summary>Rotation speed of the character in the middle, in degrees per second.</summary>
    public float rotateSpeed = 30;

    /// <summary>
    /// Speed at which a character turns back to its <see cref="originalRotation"/> after leaving the middle, in degrees per second.
    /// </summary>
    public float resetRotateSpeed = 180;

    /// <summary>Rotation of the characters beside the middle, in degrees around each axis. By default, they look past the child.</summary>
    public Vector3 originalRotation = new(0, 155, 0);

    /// <summary>Tints the characters that the child hasn't bought yet. By default, it makes them darker.</summary>
    public Color lockColor = new(0.42f, 0.46f, 0.62f);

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
    /// <param name="Colors">Original colours of the models. Until the child buys the character, the models are tinted.</param>
    sealed record Figurine(Character Character, Node Node, (Model Model, Color Color)[] Colors)
    {
        /// <summary>Current rotation around the vertical axis, in degrees.</summary>
        public required float Angle { get; set; }
    }

    public required Action Close { get; init; }

    /// <summary>Whether the characters stand in a circle, not in a row. The first one then follows the last one.</summary>
    public required bool IsCircle { get; init; }

    static CharacterManager Manager => CharacterManager.Instance!;

    /// <summary>Dragging by this many points moves the row or the circle by one character.</summary>
    float PointsPerCharacter => PointsPerUnit * characterSpace;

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
        stage.Add(new Model { Mesh = Meadow });
        var platform = stage.AddChild("Platform");
        platform.LocalPosition = new(0, 0, -moveForwardAmount);
        platform.Add(new Model { Mesh = Platform });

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
        return new(character, node, [.. colors]) { Angle = originalRotation.Y };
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
        middleIndex = Glide.SmoothDamp(goal, position, ref velocity, snapTime, Time.Delta, MaxSpeed).X;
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
        node.LocalPosition = PositionAt(offset) - new Vector3(0, 0, nearness * moveForwardAmount);
        node.UniformScale = float.Lerp(minScale, maxScale, nearness);

        var isInMiddle = nearness > 0.99f; // The nearness approaches 1 ever more slowly.
        if (isInMiddle)
        {
            figurine.Angle += rotateSpeed * Time.Delta;
        }
        else
        {
            // The character turns back the way it came, even if it has turned by more than half a circle.
            var angleToTurnBack = Angles.Wrap(figurine.Angle - originalRotation.Y);
            figurine.Angle = originalRotation.Y + MathF.Max(0, angleToTurnBack - resetRotateSpeed * Time.Delta);
        }
        node.LocalRotation = Angles.FromEuler(originalRotation.X, figurine.Angle, originalRotation.Z);

        var isUnlocked = Manager.IsUnlocked(figurine.Character);
        foreach (var (model, color) in figurine.Colors) model.Tint = isUnlocked ? color : color * lockColor;
    }

    /// <summary>Returns the position of a character on the stage, before it steps forward.</summary>
    Vector3 PositionAt(float offset)
    {
        if (!IsCircle) return new(offset * characterSpace, 0, 0);
        var angle = offset * MathF.Tau / row.Count;
        var halfDepth = characterScrollerRadius * CircleDepthToWidth;
        return new(characterScrollerRadius * MathF.Sin(angle), 0, halfDepth * (1 - MathF.Cos(angle)));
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
