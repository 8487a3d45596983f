namespace Whale.LinePuzzles.OneStroke;

/// <summary>Changes the colour theme when the child presses the button for it. After the last theme comes the first.</summary>
public sealed class ybhcGameColorManager : Component
{
    /// <summary>
    /// The colour themes. The game begins with the first one, whose background has to be the same as the scene's <c>Scenery</c>. All themes
    /// need the same number of path colours, so that a colour index stays valid when the theme changes.
    /// </summary>
    public GameElementColorModeDefine[] listColorModeDefine =
    [
        new("草地", Scenery.Meadow, CellColor: Theme.White, Wall: Art.Emoji("deciduous-tree"),
            PathColors: [Theme.Amber, Theme.Teal, Theme.Purple, Theme.Pink]),
        new("沙滩", Scenery.Beach, CellColor: Color.Hex("#A8672F"), Wall: Art.Emoji("palm-tree"),
            PathColors: [Theme.Yellow, Theme.Coral, Theme.Blue, Theme.Pink]),
        new("大海", Scenery.Sea, CellColor: Color.Hex("#17508F"), Wall: Art.Emoji("coral"),
            PathColors: [Theme.Yellow, Theme.Amber, Theme.Teal, Theme.Green]),
        new("星空", Scenery.Space, CellColor: Color.Hex("#5A48A8"), Wall: Art.Emoji("ringed-planet"),
            PathColors: [Theme.Yellow, Theme.Coral, Theme.Green, Theme.Teal]),
    ];

    /// <summary>Index of the current theme in <see cref="listColorModeDefine"/>.</summary>
    int colorModeID;

    /// <summary>The current colour theme.</summary>
    public GameElementColorModeDefine currentColorModeDefine => listColorModeDefine[colorModeID];

    public Signal onColorChange { get; } = new();

    public void ChangeColor()
    {
        colorModeID = (colorModeID + 1) % listColorModeDefine.Length;
        World.Find<Backdrop>()!.Scenery = currentColorModeDefine.Background;
        onColorChange.Raise();
        Node.ShowFloatingText(currentColorModeDefine.colorModeName);
    }
}
