namespace Whale.Kit;

/// <summary>
/// Lets the child choose which eye to train. Switching to the other eye needs a confirmation, because a child who can't read might choose
/// the healthy eye by mistake.
/// </summary>
sealed class EyeChoice : Component
{
    const string Setting = "TrainedEye";

    readonly Button leftTile;
    readonly Button rightTile;

    /// <param name="onChosen">Called with the chosen eye, for example to start the round.</param>
    public EyeChoice(Action<Eye> onChosen)
    {
        leftTile = Tile(Eye.Left, "左眼");
        rightTile = Tile(Eye.Right, "右眼");
        Tiles = Widgets.Row(leftTile, rightTile);

        Button Tile(Eye eye, string name)
        {
            var tile = Widgets.PictureButton(Glasses.For(eye), name, click: () => Choose(eye));
            return tile.WithConfirmation(() => IsOtherThanLast(eye));
        }

        void Choose(Eye eye)
        {
            LastEye = eye;
            onChosen(eye);
        }
    }

    bool IsOtherThanLast(Eye eye) => LastEye != Eye.Both && LastEye != eye;

    public Node Tiles { get; }

    /// <summary>The eye that was chosen last, or both if none has been chosen yet.</summary>
    Eye LastEye
    {
        get => (Eye)Settings.GetInt(Setting); // 0 if nothing is saved, which is Eye.Both
        set => Settings.Set(Setting, (int)value);
    }

    protected override void OnEnable()
    {
        var lastTile = LastEye switch
        {
            Eye.Left => leftTile,
            Eye.Right => rightTile,
            _ => null,
        };
        lastTile.HighlightAmong(leftTile, rightTile); // If lastTile is null, neither tile is highlighted.
    }
}
