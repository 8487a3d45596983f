namespace Whale.Kit;

/// <summary>
/// Asks which eye to train. One tap is enough for the first answer, and later for the same eye again. Only an adult can change the eye, by
/// holding its picture for a few seconds, because a child who can't read might choose the healthy eye by mistake.
/// </summary>
sealed class EyeChoice : Component
{
    /// <summary>Settings key of the eye that was chosen last. It has no value before the first choice.</summary>
    internal const string Setting = "TrainedEye";

    /// <summary>
    /// Helps children whose brain ignores the pictures for the weak eye, and children with a squint, who see them in the wrong place. While
    /// the good eye is covered, both see them where they are. If a child then sees nothing, the glasses are the wrong way round, and would
    /// train the good eye. The glasses can be checked only in a round, because both eyes see the previews before it.
    /// </summary>
    const string Advice = "点“开始”后先遮住好眼，看清图案再松手。看不见？眼镜可能戴反了。";

    readonly Action<Eye> onChosen;
    readonly Button leftTile;
    readonly Button rightTile;

    /// <summary>Explains how to change the eye. Hidden until an eye has been chosen.</summary>
    readonly Label changeNote = Widgets.Note("选错了？请大人按住另一张图三秒。换别的孩子玩？别按，先换账号。");

    /// <param name="onChosen">Called with the chosen eye, for example to start the round.</param>
    /// <param name="preview">Small picture of the game, which is shown between the two eyes.</param>
    /// <param name="hiddenObjects">
    /// Name of the objects that only the trained eye should see, such as "水果". Null if each eye sees objects of its own.
    /// </param>
    public EyeChoice(Action<Eye> onChosen, Node preview, string? hiddenObjects)
    {
        this.onChosen = onChosen;
        leftTile = Tile(Eye.Left, "左眼");
        rightTile = Tile(Eye.Right, "右眼");
        // Glasses that are too pale also show the good eye what only the weak one should see.
        var advice = hiddenObjects == null ? Advice : $"{Advice}\n再遮住弱视眼：{hiddenObjects}还很清楚？换颜色更深的眼镜。";
        var tiles = Widgets.Row(leftTile, preview, rightTile);
        Content = Widgets.Column(tiles, Widgets.Text(Glasses.Explanation), Widgets.Note(advice), changeNote);
    }

    /// <summary>The pictures of the two eyes, with explanations for the parents.</summary>
    public Node Content { get; }

    /// <summary>The eye that was chosen last, or both if none has been chosen yet.</summary>
    Eye LastEye => (Eye)Settings.GetInt(Setting); // 0 if nothing is saved, which is Eye.Both

    /// <summary>The picture of the eye that was chosen last, or null if none has been chosen yet.</summary>
    Button? LastTile => LastEye switch
    {
        Eye.Left => leftTile,
        Eye.Right => rightTile,
        _ => null,
    };

    Button Tile(Eye eye, string name)
    {
        var tile = Widgets.PictureButton(Glasses.For(eye), name, click: () => HandleTap(eye));
        return tile
            .With(new LongPress { OnComplete = () => Choose(eye) })
            .With(new ClicksOnEnter { IsMainButton = () => eye == LastEye });
    }

    protected override void OnEnable() => ShowLastEye();

    void ShowLastEye()
    {
        LastTile.HighlightAmong(leftTile, rightTile); // If LastTile is null, neither tile is highlighted.
        changeNote.Node.IsActive = LastEye != Eye.Both;
    }

    /// <summary>Chooses the eye, unless the other one was chosen before. Then points at the picture of that eye instead.</summary>
    void HandleTap(Eye eye)
    {
        var lastTile = LastTile;
        if (!lastTile || eye == LastEye)
        {
            Choose(eye);
            return;
        }
        lastTile.PunchScale(1.1f);
        changeNote.PunchScale();
    }

    void Choose(Eye eye)
    {
        Settings.Set(Setting, (int)eye);
        Settings.Save();
        ShowLastEye();
        onChosen(eye);
    }
}
