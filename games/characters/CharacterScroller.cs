namespace Whale.Characters;

/// <summary>
/// Shows all characters in a row on a separate stage. The child drags the row to the left and right. The character in the middle steps
/// forward and turns around, and can be bought or picked.
/// </summary>
public sealed class CharacterScroller : Component
{
    const float MinScale = 1;
    const float MaxScale = 1.5f;
    const float CharacterSpace = 3;
    const float MoveForwardAmount = 2;
    const float RotateSpeed = 30;
    const float ResetRotateSpeed = 180;
    const float SnapTime = 0.5f;

    /// <summary>
    /// Dragging by this many points moves the row of game characters by one character. With this value, the row follows the finger exactly.
    /// </summary>
    const float PointsPerFigure = 420;

    /// <summary>Rotation in degrees at which a character faces the child at a slight angle.</summary>
    const float Facing = 155;

    /// <summary>
    /// Position of the stage for the characters. It is so far from the game's world that the game's camera doesn't show it.
    /// </summary>
    static readonly Vector3 StagePosition = new(2000, 0, 0);

    static readonly Color Shade = new(0.42f, 0.46f, 0.62f);

    static readonly Mesh Floor = Mesh.Join(
        Mesh.Disc.Scaled(60, 1, 60).Painted(Color.Hex("#79BB62")),
        Mesh.Disc.Scaled(26, 1, 26).Moved(0, 0.01f, 0).Painted(Color.Hex("#93CB78")),
        Mesh.Lathe(32, new(1.9f, 0), new(1.9f, 0.02f), new(1.85f, 0.04f), new(0, 0.04f)).Moved(0, 0, -MoveForwardAmount).Painted(Color.Hex("#F2D98F")));

    public Button previousButton, nextButton, selectButton, unlockButton, lockButton;

    readonly List<Figurine> row = [];
    Camera? gameCamera;
    Node? stage;
    Tween? snap;

    /// <summary>Index of the character in the middle, fractional while the row moves.</summary>
    float middleIndex;

    /// <summary>A character that the child can buy or pick.</summary>
    /// <param name="Colors">Original colours of the models. Until the child buys the character, the models are darker.</param>
    sealed record Figurine(Character Character, Node Node, (Model Model, Color Color)[] Colors)
    {
        public float Angle { get; set; } = Facing;
    }

    public required Action Close { get; init; }

    static CharacterManager Manager => CharacterManager.Instance!;

    int Nearest => Math.Clamp((int)MathF.Round(middleIndex), 0, row.Count - 1);

    protected override void OnStart()
    {
        previousButton.OnClick(() => SnapTo(Nearest - 1));
        nextButton.OnClick(() => SnapTo(Nearest + 1));
        selectButton.OnClick(SelectCharacter);
        unlockButton.OnClick(UnlockCharacter);
        lockButton.OnClick(() => lockButton.MarkWrong());
        SetStage();
        Enter();
    }

    protected override void OnEnable()
    {
        if (stage) Enter();
    }

    protected override void OnUpdate() => Arrange();

    protected override bool OnBack()
    {
        Close();
        return true;
    }

    protected override void OnPointerDrag()
    {
        snap?.Stop();
        middleIndex = Math.Clamp(middleIndex - Input.PointerDelta.X / PointsPerFigure, -0.4f, row.Count - 0.6f);
    }

    protected override void OnPointerDragEnd() => SnapTo(Nearest);

    protected override void OnDisable()
    {
        if (stage) stage.Hide();
        if (gameCamera) gameCamera.Node.Show();
    }

    void SetStage()
    {
        stage = World.SceneRoot.AddChild("Stage");
        stage.Position = StagePosition;
        stage.Add(new Model { Mesh = Floor });
        var camera = stage.AddChild("Camera").Add(new Camera { IsPerspective = true, FieldOfView = 40, Background = Color.Hex("#BFE6FF") });
        (camera.Node.LocalPosition, camera.Node.LocalRotation) = (new(0, 3.6f, -12), Angles.FromEuler(11, 0, 0));
        foreach (var character in Manager.characters)
        {
            var node = stage.AddChild(character.Name);
            node.Add(new GroundShadow { Width = 2, Ground = 0.04f });
            character.Look.Instantiate(node);
            row.Add(new(character, node, [.. node.GetAllInChildren<Model>().Select(model => (model, model.Tint))]));
        }
    }

    void Enter()
    {
        gameCamera = World.FindAll<Camera>().Find(camera => camera.Node.Parent != stage);
        if (gameCamera) gameCamera.Node.Hide();
        stage!.Show();
        middleIndex = Manager.CurrentCharacterIndex;
        Arrange();
    }

    void SnapTo(int index)
    {
        index = Math.Clamp(index, 0, row.Count - 1);
        Sound.Play(Sounds.Tick);
        snap?.Stop();
        snap = this.Animate(middleIndex, index, SnapTime, now => middleIndex = now);
    }

    void Arrange()
    {
        for (var i = 0; i < row.Count; i++)
        {
            var figurine = row[i];
            var nearness = MathF.Max(0, 1 - MathF.Abs(i - middleIndex) * 2);
            figurine.Node.LocalPosition = new((i - middleIndex) * CharacterSpace, 0, -nearness * MoveForwardAmount);
            figurine.Node.UniformScale = float.Lerp(MinScale, MaxScale, nearness);
            figurine.Angle = nearness == 1
                ? figurine.Angle + RotateSpeed * Time.Delta
                : Facing + MathF.Max(0, Angles.Wrap(figurine.Angle - Facing) - ResetRotateSpeed * Time.Delta);
            figurine.Node.LocalRotation = Angles.FromEuler(0, figurine.Angle, 0);
            foreach (var (model, color) in figurine.Colors) model.Tint = Manager.IsUnlocked(figurine.Character) ? color : color * Shade;
        }
        ShowButtons(row[Nearest].Character);
    }

    void ShowButtons(Character character)
    {
        var isAffordable = CoinManager.Instance!.Coins >= character.Price;
        var button = Manager.IsUnlocked(character) ? selectButton : isAffordable ? unlockButton : lockButton;
        button.Node.ShowInsteadOf(selectButton.Node, unlockButton.Node, lockButton.Node);
        if (button != selectButton) button.SetText($"{character.Price}");
    }

    void SelectCharacter()
    {
        Manager.Select(Nearest);
        Close();
    }

    void UnlockCharacter()
    {
        if (!Manager.Unlock(row[Nearest].Character)) return;
        Sound.Play(Sounds.LevelUp);
        Celebrate();
    }
}
