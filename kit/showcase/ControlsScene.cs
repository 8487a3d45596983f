namespace Whale.Kit.Showcase;

/// <summary>Shows the controls of the kit, such as buttons, switches and sliders.</summary>
public sealed class ControlsScene : GameScene
{
    /// <summary>The scene always has the width of the widest screen, so that all controls fit side by side.</summary>
    public override float MinWidth => Screen.MaxWidth;

    protected override void Build()
    {
        var volume = Bar(Theme.Amber, 520);
        var slider = Slider(520);
        slider.Changed.Add(value => volume.Fraction = value);
        slider.Value = 0.4f;

        Button[] tiles =
        [
            PictureButton(Art.Emoji("watermelon"), "西瓜"), PictureButton(Art.Emoji("shortcake"), "蛋糕"),
            PictureButton(Art.Emoji("panda"), "", Theme.Night), PictureButton(Art.Emoji("rocket"), "火箭", Theme.Purple),
        ];
        // Highlights only the tile that was clicked last.
        foreach (var tile in tiles) tile.Clicked.Add(() => tile.HighlightAmong(tiles));
        tiles[0].HighlightAmong(tiles);

        var off = Button("不能点", Theme.Green);
        off.IsInteractable = false;

        var joystickState = Note("");
        var joystick = Joystick();
        joystick.With(new JoystickTester { joystickButton = joystick, debugText = joystickState });

        Layer(
            Row(
                Card(
                    TextInput("你的名字", 520),
                    slider,
                    volume,
                    Row(Toggle("音乐", isOn: true), Toggle("音效")),
                    joystickState),
                Column(
                    Row(tiles),
                    Row(Button(Art.Emoji("rocket"), "出发"), off, Button(Icons.Pause), Button(Icons.Again, Theme.Teal)),
                    Row(ControlButton(Icons.Left), joystick, ControlButton(Icons.Right)))));
    }
}
