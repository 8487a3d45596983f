namespace Whale.Kit;

/// <summary>
/// Creates the elements of a scene. A new element is placed directly on the screen until it is added to another one:
/// <c>Panel("Ready?", Row(Button("Yes"), Button("No")))</c>. A game can also create elements while it runs.
/// </summary>
public static class Widgets
{
    /// <summary>Name of the child node that holds the content of a panel, a list or a button.</summary>
    internal const string Content = "Content";

    const float LevelButtonSize = 184;
    const float LevelGap = 20;

    static readonly Vector2 WideButton = new(320, Theme.ControlHeight);
    static readonly Vector2 RoundButton = new(Theme.ControlHeight);
    static readonly Vector2 LargeButton = new(230);

    const float SmallIconHeight = 76;

    // ---- Containers ----

    /// <summary>
    /// Creates a page with a white card in its centre. The card contains the title and the items in a column. Pages beneath it are hidden.
    /// </summary>
    public static Node Panel(string title, params ReadOnlySpan<Entity> items)
    {
        var card = Card(items).Named(Content);
        if (title != "")
        {
            var titleLabel = card.AddElement(Title(title));
            titleLabel.Node.SiblingIndex = 0;
        }
        var panel = Layer(card).Named(title);
        panel.Get<Box>()!.IsModal = true;
        panel.Add(new Entrance { Card = card });
        panel.Add<StartGuide>();
        AddEnterKey(panel);
        return panel;
    }

    /// <summary>Lets the enter key click the panel's main button, unless the scene has chosen the key's button itself.</summary>
    static void AddEnterKey(Node panel)
    {
        var hasButtonForEnter = panel.GetInChildren<ClicksOnEnter>() != null;
        if (hasButtonForEnter) return;
        var mainButton = FindButton(panel, Icons.Play) ?? FindButton(panel, Icons.Again);
        // If the scene has added the key itself, the key works at once, without the delay of ClicksOnEnter.
        if (mainButton && !mainButton.Shortcuts.Contains(Key.Enter)) mainButton.With(new ClicksOnEnter());
    }

    /// <summary>Returns the panel's first button with this icon, or null if there is none.</summary>
    internal static Button? FindButton(Node panel, Art icon) =>
        panel.GetAllInChildren<Button>().Find(button => button.Node.GetInChildren<Picture>()?.Art == icon);

    /// <summary>Creates a page like <see cref="Panel"/>, but the game remains visible behind it, dimmed.</summary>
    public static Node Popup(string title, params ReadOnlySpan<Entity> items)
    {
        var popup = Panel(title, items);
        popup.Add<Dimmer>();
        return popup;
    }

    /// <summary>Creates a <see cref="Popup"/> with an hourglass, for a round that ends because its time is up.</summary>
    public static Node TimeUpPopup(string title, params ReadOnlySpan<Entity> items) =>
        Popup(title, [Picture(Art.Emoji("hourglass-done"), 220), .. items]);

    /// <summary>
    /// Creates the container for all pages of a game. The first page opens immediately, and the game opens the others, for example with
    /// <c>gamePanel.Open(back: ShowStart)</c>.
    /// </summary>
    public static Pages Pages(params ReadOnlySpan<Node> pages) => Layer([.. pages]).Named("Pages").Add<Pages>();

    /// <summary>
    /// Creates the page on which the child chooses the eye to train. The most recently chosen eye is highlighted, even if the child chose
    /// it in another game.
    /// </summary>
    /// <param name="choose">Called with the chosen eye, for example to start the round.</param>
    /// <param name="example">An element of the game. The page shows it as a small preview, so that the child recognises the game.</param>
    /// <param name="hiddenObjects">
    /// Name of the objects that only the trained eye should see, such as "水果". The page then explains how parents recognise glasses that are
    /// too pale. Null if each eye sees objects of its own.
    /// </param>
    public static Node EyePanel(Action<Eye> choose, Entity example, string? hiddenObjects = null)
    {
        const float previewScale = 0.6f;
        var exampleNode = example.ToNode();
        var previewSize = exampleNode.Get<Box>()!.Size * previewScale;
        var preview = CreateElement("Preview").Sized(previewSize.X, previewSize.Y);
        preview.AddElement(exampleNode);
        exampleNode.UniformScale = previewScale;

        var choice = new EyeChoice(choose, preview, hiddenObjects);
        return Panel("哪只眼睛弱视？", choice.Content).With(choice);
    }

    /// <summary>Creates a button that leaves the round and returns to the <see cref="EyePanel"/>, after a confirmation.</summary>
    public static Button EyeButton(Node eyePanel) => Button(Glasses.OnFace, Theme.White, () => eyePanel.Open()).WithConfirmation();

    /// <summary>
    /// Creates a picture that appears when the child seems to see nothing, and reminds them to cover the good eye. Call
    /// <c>reminder.CountSuccess()</c> after each success.
    /// </summary>
    public static EyeReminder EyeReminder(Game game) => Drawing(new EyeReminder { Game = game }, width: 276, height: 116);

    /// <summary>Creates an invisible container as large as the screen, for example for elements at the edges.</summary>
    public static Node Layer(params ReadOnlySpan<Entity> items)
    {
        var layer = CreateElement("Layer");
        var box = layer.Get<Box>()!;
        // Stretches the layer to the size of its parent.
        box.AnchorMin = Vector2.Zero;
        box.AnchorMax = Vector2.One;
        box.SizeDelta = Vector2.Zero;
        return layer.WithElements(items);
    }

    /// <summary>Creates a page without a card, such as a menu that fills the screen. Like a panel, it fades out when it closes.</summary>
    public static Node Page(params ReadOnlySpan<Entity> items)
    {
        var page = Layer(items);
        page.Get<Box>()!.IsPage = true;
        return page;
    }

    /// <summary>Creates a white card with its items in a column.</summary>
    public static Node Card(params ReadOnlySpan<Entity> items)
    {
        var card = Column(items).Named("Card");
        card.Get<Layout>()!.Padding = new(Theme.Padding);
        card.Get<Box>()!.BlocksPointer = true;
        card.Add(new RoundedPanel { HasShadow = true });
        return card;
    }

    public static Node Row(params ReadOnlySpan<Entity> items) => Grid(int.MaxValue, items).Named("Row");
    public static Node Column(params ReadOnlySpan<Entity> items) => Grid(1, items).Named("Column");

    /// <summary>Creates a grid that is filled row by row, from the top left.</summary>
    public static Node Grid(int columns, params ReadOnlySpan<Entity> items)
    {
        var grid = CreateElement("Grid");
        grid.Add(new Layout { Columns = columns, Gap = new(Theme.Gap) });
        return grid.WithElements(items);
    }

    /// <summary>Creates a vertical list with this width and height. If the items don't fit, the list scrolls.</summary>
    public static ScrollList List(float width, float height, params ReadOnlySpan<Entity> items)
    {
        var list = CreateElement("List").Sized(width, height).Add<ScrollList>();
        list.Content.Node.Add(new Layout { Columns = 1, Gap = new(Theme.Gap), Padding = new(0, Theme.ButtonDepth), MinSize = new(width, 0) });
        list.Node.Add(new ScrollBar { List = list });
        list.Node.WithElements(items); // puts them into the part that scrolls
        return list;
    }

    // ---- Texts and pictures ----

    /// <summary>Creates a picture in the world. The width is in world units. The screen is ten units high.</summary>
    public static Picture WorldPicture(Art art, float width) => CreateInWorld("Sprite").AddPicture(art, width);

    /// <summary>
    /// Creates a character in the world. The height is in world units. The head is a round face such as <c>Art.Emoji("fox")</c>.
    /// </summary>
    public static Figure Figure(Art head, Color coat, float height) => CreateInWorld("Figure").AddFigure(head, coat, height);

    /// <summary>
    /// Creates scenery that repeats endlessly to the left and right of a 2D world. The items form the tile that is repeated.
    /// </summary>
    /// <param name="length">Length of the tile from left to right, in world units.</param>
    /// <param name="order">See <see cref="Drawable.Order"/>.</param>
    public static Node RepeatingScenery(float length, int order, params ReadOnlySpan<(Art Look, float Width, float X, float Y)> items)
    {
        // Distance that the tiles cover to each side. The widest screen needs 11.1 units, and the window can show more around the screen.
        const float coveredDistance = 16;
        var tilesOnEachSide = (int)MathF.Ceiling(coveredDistance / length);
        var strip = CurrentWorld.SceneRoot.AddChild("RepeatingScenery").With(new RepeatingBackground { Length = length });
        for (var tile = -tilesOnEachSide; tile <= tilesOnEachSide; tile++)
        {
            foreach (var (look, width, x, y) in items)
            {
                var item = strip.AddChild("Thing").At(tile * length + x, y);
                item.AddPicture(look, width).Order = order;
            }
        }
        return strip;
    }

    /// <summary>Creates an endless sea in a 2D world. Objects with a <see cref="Drawable.Order"/> from 2 to 4 swim in it.</summary>
    /// <param name="surface">Y coordinate of the water's surface.</param>
    public static void Water(float surface)
    {
        const float length = 4;
        const float overlap = 0.02f; // closes the gaps between neighbouring pictures
        // The pictures are 9 and 1.3 units tall. So the first one begins at the surface, and the second one 0.3 units below it.
        RepeatingScenery(length, order: 1, (Waves.Behind, length + overlap, X: 0, Y: surface - 4.5f));
        const float shiftOfFrontWaves = 1.3f;
        RepeatingScenery(length, order: 5, (Waves.InFront, length, X: shiftOfFrontWaves, Y: surface - 0.95f));
    }

    public static Label Title(string text) => CreateLabel(text, Theme.TitleSize, Weight.Black, Theme.Ink);
    public static Label Text(string text) => CreateLabel(text, Theme.TextSize, Weight.Bold, Theme.Ink);
    public static Label Note(string text) => CreateLabel(text, Theme.NoteSize, Weight.Bold, Theme.FaintInk);
    public static Label NumberLabel(string text) => CreateLabel(text, Theme.NumberSize, Weight.Black, Theme.Ink);

    /// <summary>Creates large outlined text that is readable on any background.</summary>
    public static Label Banner(string text, Color? color = null)
    {
        var label = CreateLabel(text, Theme.NumberSize, Weight.Black, color ?? Theme.Yellow);
        label.Outline = Theme.Ink;
        label.OutlineWidth = Theme.OutlineWidth;
        return label;
    }

    /// <summary>Creates a small label with a rounded, coloured background, for example a speech bubble.</summary>
    public static Label Badge(string text, Color color)
    {
        var node = CreateElement(text);
        node.Add(new RoundedPanel { Color = color, Radius = 40 });
        var padding = Padding(left: 32, right: 32, vertical: 12);
        return node.Add(new Label { Text = text, FontSize = Theme.NoteSize, Tint = Theme.TextOn(color), Padding = padding });
    }

    /// <summary>Creates a picture in the UI. The height is in screen points.</summary>
    public static Picture Picture(Art art, float height)
    {
        var width = height * art.Size.X / art.Size.Y;
        return CreateElement("Picture").Sized(width, height).Add(new Picture { Art = art });
    }

    /// <summary>Adds a <see cref="Drawable"/> to the UI. The size is in screen points.</summary>
    public static T Drawing<T>(T drawing, float width, float height) where T : Drawable =>
        CreateElement(typeof(T).Name).Sized(width, height).Add(drawing);

    /// <summary>Creates an empty progress bar. Set its <see cref="Kit.Bar.Fraction"/> to fill it. The width is in screen points.</summary>
    public static Bar Bar(Color? color = null, float width = 700) =>
        CreateElement("Bar").Sized(width, 44).Add(new Bar { Color = color ?? Theme.Green });

    /// <summary>Creates three stars for a result page. <c>stars.Count = 2</c> lights up two of them.</summary>
    public static Stars Stars()
    {
        Picture[] stars = [.. Enumerable.Range(0, 3).Select(_ => Picture(Art.Emoji("star"), 170))];
        return Row(stars).Add(new Stars { All = stars });
    }

    /// <summary>
    /// Creates a small dark box with a picture and a label, for example for points, lives or seconds. The game updates the label.
    /// </summary>
    public static Label Counter(Art picture, string text)
    {
        const float iconHeight = 64;
        var node = CreateElement(text);
        node.Add(new RoundedPanel { Color = Theme.Night.WithAlpha(0.75f) });
        var icon = node.AddElement(Picture(picture, iconHeight)).At(Anchor.Left);
        icon.Node.Get<Box>()!.Offset = new(30, 0); // replaces the large margin that At has set
        var padding = Padding(left: 50 + iconHeight, right: 44, vertical: 20); // The text begins to the right of the icon.
        return node.Add(new Label { Text = text, Weight = Weight.Black, FontSize = Theme.TextSize, Padding = padding });
    }

    /// <summary>
    /// Creates the countdown clock of a round. <c>clock.Begin(60, () => End(overPanel))</c> ends the round after 60 seconds.
    /// </summary>
    /// <param name="warnsAt">The clock turns red when this many seconds are left.</param>
    /// <param name="format">Formats the remaining seconds, by default as in "01:15".</param>
    public static RoundClock RoundClock(float warnsAt = 10, Func<float, string>? format = null) =>
        Counter(Art.Emoji("hourglass-not-done"), "").Node.Add(new RoundClock { WarnsAt = warnsAt, Format = format ?? GameExtensions.ToClock });

    // ---- Controls ----

    public static Button Button(string text, Color? color = null, Action? click = null) =>
        CreateButton(text, color ?? Theme.Coral, click, WideButton, [ButtonText(text, color ?? Theme.Coral)]);

    /// <summary>Creates a round button with a picture.</summary>
    public static Button Button(Art picture, Color? color = null, Action? click = null) =>
        CreateButton("Button", color ?? Theme.Blue, click, RoundButton, [ButtonPicture(picture, SmallIconHeight, color ?? Theme.Blue)]);

    /// <summary>Creates a button with a picture on the left of its text.</summary>
    public static Button Button(Art picture, string text, Color? color = null, Action? click = null)
    {
        var shownColor = color ?? Theme.Coral;
        var icon = ButtonPicture(picture, SmallIconHeight, shownColor);
        return CreateButton(text, shownColor, click, WideButton, [icon, ButtonText(text, shownColor)]);
    }

    /// <summary>Creates a button that restarts the round, after a confirmation.</summary>
    public static Button RestartButton(Action click) => Button(Icons.Again, Theme.Blue, click).WithConfirmation();

    /// <summary>Makes a button ask for confirmation: the first click only shows a question mark, and the second one counts.</summary>
    /// <param name="isNeeded">Returns whether a click needs confirmation at the moment. By default it always does.</param>
    public static Button WithConfirmation(this Button button, Func<bool>? isNeeded = null)
    {
        var mark = Picture(Art.Emoji("red-question-mark"), 96);
        mark.Node.Get<Box>()!.Anchor = Vector2.One; // the upper right corner
        button.AddElement(Layer(mark));
        button.Node.Add(new ClickConfirmation { Mark = mark.Node, IsNeeded = isNeeded ?? (() => true) });
        return button;
    }

    /// <summary>Creates a clickable text that looks like a link.</summary>
    public static Button Link(string text)
    {
        var label = CreateLabel(text, Theme.NoteSize, Weight.Bold, Theme.DarkerShade(Theme.Blue));
        var link = label.Node.Add<Button>();
        link.Pressed.Add(() =>
        {
            link.World.Sound.PlayInterface(Sounds.Click);
            link.PunchScale(1.08f);
        });
        return link;
    }

    /// <summary>
    /// Creates a large round button for use during the game. In some games the player holds it down, in others a tap is enough. A button
    /// with an arrow icon also reacts to that arrow key. Place the button further from the edge of the screen than
    /// <see cref="Input.EdgeWidth"/>, because a finger that is held there doesn't count.
    /// </summary>
    public static Button ControlButton(Art picture, Color? color = null)
    {
        var shownColor = color ?? Theme.Blue;
        var button = CreateButton("Control button", shownColor, click: null, LargeButton, [ButtonPicture(picture, 130, shownColor)]);
        if (Icons.KeyOf(picture) is { } key) button.WithKey(key);
        return button;
    }

    /// <summary>Creates a joystick on the screen. The arrow keys move it too.</summary>
    public static Joystick Joystick()
    {
        var joystick = CreateElement("Joystick").Sized(320, 320).Add<Joystick>();
        joystick.Node.Add(new JoystickLook { Joystick = joystick });
        return joystick;
    }

    /// <summary>
    /// Creates a large button with a picture and an optional text below the picture, for example for an answer or a character.
    /// </summary>
    public static Button PictureButton(Art picture, string text = "", Color? color = null, Action? click = null)
    {
        var shownColor = color ?? Theme.White;
        var look = ButtonPicture(picture, 170, shownColor);
        Entity[] items = text == "" ? [look] : [look, ButtonText(text, shownColor)];
        var tile = CreateButton(text, shownColor, click, new(260, 250), items);
        tile.Node.FindChild(Content)!.Get<Layout>()!.Columns = 1; // puts the text below the picture, not beside it
        tile.Node.Get<ButtonLook>()!.Radius = Theme.Radius;
        return tile;
    }

    /// <summary>
    /// Creates a button that mutes and unmutes the game. The scene must override <see cref="GameScene.MuteSettingKey"/>, under which the
    /// choice is saved.
    /// </summary>
    public static Button MuteButton() =>
        Button(Art.Icon("speaker"), Theme.Purple).With(new MuteSwitch { mute = CurrentWorld.SceneRoot.Get<Mute>()! });

    /// <summary>Creates a switch for the music. Its state is saved under the key <paramref name="setting"/>.</summary>
    /// <param name="storesMuted">Whether a stored 1 means that the music is off. By default, it means that the music is on.</param>
    public static Toggle MusicToggle(string setting, bool storesMuted = false) =>
        SoundToggle("音乐", setting, storesMuted, ControlledSounds.Music);

    /// <summary>Creates a switch for all sounds except the music. Its state is saved under the key <paramref name="setting"/>.</summary>
    /// <param name="storesMuted">Whether a stored 1 means that the sounds are off. By default, it means that they are on.</param>
    public static Toggle EffectsToggle(string setting, bool storesMuted = false) =>
        SoundToggle("音效", setting, storesMuted, ControlledSounds.Effects);

    /// <summary>Creates a switch for all sounds and the music. Its state is saved under the key <paramref name="setting"/>.</summary>
    public static Toggle SoundToggle(string setting) =>
        SoundToggle("声音", setting, storesMuted: false, ControlledSounds.All);

    static Toggle SoundToggle(string text, string setting, bool storesMuted, ControlledSounds sounds)
    {
        var toggle = Toggle(text, isOn: true);
        // On the scene's root, it applies the saved choice even if the page with the switch never opens.
        CurrentWorld.SceneRoot.Add(new SoundSwitch(toggle, setting, storesMuted, sounds));
        return toggle;
    }

    /// <summary>Creates a slider for the volume of the music, which is saved under the key <paramref name="setting"/>.</summary>
    public static Slider MusicSlider(string setting, float defaultVolume = 1) =>
        SoundSlider("Music volume", setting, defaultVolume, ControlledSounds.Music);

    /// <summary>
    /// Creates a slider for the volume of all sounds except the music, which is saved under the key <paramref name="setting"/>.
    /// </summary>
    public static Slider EffectsSlider(string setting, float defaultVolume = 1) =>
        SoundSlider("Effects volume", setting, defaultVolume, ControlledSounds.Effects);

    /// <summary>
    /// Creates a slider for the volume of the clicks of buttons and other controls, which is saved under the key <paramref name="setting"/>.
    /// In this scene, an <see cref="EffectsSlider"/> then changes only the other sounds.
    /// </summary>
    public static Slider InterfaceSlider(string setting, float defaultVolume = 1) =>
        SoundSlider("Interface volume", setting, defaultVolume, ControlledSounds.Interface);

    /// <summary>
    /// Creates a slider for the volume of all sounds and the music, which is saved under the key <paramref name="setting"/>.
    /// </summary>
    public static Slider SoundSlider(string setting) =>
        SoundSlider("Sound volume", setting, defaultVolume: 1, ControlledSounds.All);

    static Slider SoundSlider(string name, string setting, float defaultVolume, ControlledSounds sounds)
    {
        var slider = Slider(width: 260).Named(name);
        CurrentWorld.SceneRoot.Add(new VolumeSlider(slider, setting, defaultVolume, sounds));
        return slider;
    }

    /// <summary>
    /// Creates a list of levels to choose from. Call <c>levels.SaveWin()</c> when a level is won, which unlocks the next one.
    /// </summary>
    /// <param name="keyOf">
    /// Returns the settings key under which the win of a level is stored. By default, this is "Level1" for the first level. If a game has
    /// several lists of levels, each needs its own keys.
    /// </param>
    /// <param name="isUnlocked">Returns whether a level is unlocked from the beginning. By default, only the first one is.</param>
    public static Levels Levels(int count, Game game, Func<int, string>? keyOf = null, Predicate<int>? isUnlocked = null)
    {
        const int visibleRows = 3;
        const float scrollBarWidth = 40;
        count = Math.Max(1, count); // If all files with levels are missing, a click on the only button logs an error.
        var levels = new Levels(count, keyOf ?? (level => $"Level{level}"), game, isUnlocked);
        const int columns = Kit.Levels.Columns; // "Levels" alone would be this method.
        var buttons = Grid(columns);
        buttons.Get<Layout>()!.Gap = new(LevelGap);
        for (var level = 1; level <= count; level++) buttons.AddElement(LevelButton(levels, level));

        var fitsWithoutScrolling = count <= columns * visibleRows;
        if (fitsWithoutScrolling) return buttons.Add(levels);

        const float buttonDistance = LevelButtonSize + LevelGap;
        var width = columns * buttonDistance + scrollBarWidth;
        // A list has a padding of ButtonDepth above and below its items.
        var height = visibleRows * buttonDistance - LevelGap + Theme.ButtonDepth * 2;
        return List(width, height, buttons).Node.Add(levels);
    }

    static Button LevelButton(Levels levels, int level)
    {
        var number = Title($"{level}");
        var face = Drawing(new LevelButtonLook { Levels = levels, Level = level, Number = number }, 160, 150);
        face.AddElement(number);
        var button = CreateButton($"Level {level}", Theme.Blue, () => levels.Play(level), new(LevelButtonSize), [face]);
        button.Node.Get<Layout>()!.Padding = default;
        button.Node.Get<ButtonLook>()!.Radius = Theme.Radius;
        return button.With(new ClicksOnEnter { IsMainButton = () => level == levels.Next });
    }

    /// <summary>Creates a board with a grid of cells. Its pieces can be nodes, pictures or components.</summary>
    public static Board<T> Board<T>(int columns, int rows, float cellSize) where T : Entity =>
        CreateElement("Board").Sized(columns * cellSize, rows * cellSize).Add(new Board<T>(columns, rows, cellSize));

    /// <summary>Creates a switch with a text beside it. Its <see cref="Engine.Toggle.Changed"/> reports whether it is on.</summary>
    public static Toggle Toggle(string text, bool isOn = false)
    {
        var look = CreateElement("Switch").Sized(180, 104);
        var toggle = Row(look, Text(text)).Named(text).Add(new Toggle { IsOn = isOn });
        look.Add(new SwitchLook { Toggle = toggle });
        return toggle;
    }

    /// <summary>
    /// Creates a slider. Its <see cref="Engine.Slider.Value"/> changes as the player drags it. The width is in screen points.
    /// </summary>
    public static Slider Slider(float width = 700)
    {
        const float height = 104;
        const float knobRadius = height / 2; // as in SliderLook
        var slider = CreateElement("Slider").Sized(width, height).Add(new Slider { Margin = knobRadius });
        slider.Node.Add(new SliderLook { Slider = slider });
        return slider;
    }

    /// <summary>Creates a text field with a single line. The hint is visible while the field is empty.</summary>
    public static TextInput TextInput(string hint, float width = 700)
    {
        var field = CreateElement("Text input").Sized(width, Theme.ControlHeight).Add<TextInput>();
        var visiblePart = CreateElement("Window").Sized(width - InputLook.Inset * 2, Theme.ControlHeight).Add<ClipToBox>();
        var text = Text("").At(Anchor.Left);
        text.Node.Get<Box>()!.Offset = default; // removes the margin that At has set
        text.HasMarkup = false;
        text.MaxWidth = 0; // The text isn't wrapped.
        visiblePart.AddElement(text);
        field.AddElement(visiblePart);
        field.Node.Add(new InputLook { Field = field, Hint = hint, Label = text });
        return field;
    }

    // ---- Full-screen effects ----

    /// <summary>
    /// Counts down in large numbers, one per second, and then calls <paramref name="begin"/>. Destroy the returned node to cancel the
    /// countdown.
    /// </summary>
    public static Node Countdown(int from, Action begin)
    {
        var number = Overlay(CurrentWorld).AddElement(Banner(""));
        number.FontSize = 320;
        return number.Node.Add(new Countdown { Number = number, SecondsLeft = from, Begin = begin }).Node;
    }

    /// <summary>
    /// Lets confetti fall over the whole screen to celebrate a big win. To end the confetti early, fade out the returned node.
    /// </summary>
    public static Node Celebrate() => Overlay(CurrentWorld).AddChild("Confetti").Add<Confetti>().Node;

    /// <summary>Shakes everything on the screen for a moment.</summary>
    /// <param name="strength">Largest offset on each axis, in screen points.</param>
    public static void ShakeScreen(float strength = 24)
    {
        var world = CurrentWorld;
        // The movement gets weaker until it ends.
        world.SceneRoot.Animate(1, 0, 0.4f, intensity => world.ShakeOffset = Motion.ShakeOffset(intensity) * strength).InRealTime();
    }

    // ---- Helpers ----

    static World CurrentWorld => World.Current
        ?? throw new InvalidOperationException("No world is running on this thread. Create widgets only in a scene or a component.");

    /// <summary>Returns the canvas that lies over everything else in a scene.</summary>
    internal static Node Overlay(World world) => GetOrAddCanvas(world, "Overlay", order: 900);

    static Node GetOrAddCanvas(World world, string name, int order)
    {
        // Uses a plain loop instead of LINQ to avoid allocations, because the guide hand calls this method in every frame.
        foreach (var node in world.SceneRoot.Children)
            if (node.Name == name && node.Get<Canvas>()) return node;
        return world.SceneRoot.AddChild(name).Add(new Canvas { Order = order }).Node;
    }

    static Button CreateButton(string name, Color color, Action? click, Vector2 minSize, ReadOnlySpan<Entity> items)
    {
        var content = Row(items).Named(Content);
        content.Get<Layout>()!.Gap = new(20);
        var node = CreateElement(name);
        var isWide = minSize.X > minSize.Y;
        node.Add(new Layout { Padding = isWide ? new(56, 24) : new(24), MinSize = minSize });
        node.Get<Box>()!.EdgeHeight = Theme.ButtonDepth;
        var button = node.Add<Button>();
        node.Add(new ButtonLook { Color = color, Content = content });
        node.AddElement(content);
        if (click != null) button.Clicked.Add(click);
        return button;
    }

    /// <summary>
    /// Creates the picture on a button. A white icon is tinted like the button's text. Other pictures keep their colours.
    /// </summary>
    static Picture ButtonPicture(Art art, float height, Color color)
    {
        var picture = Picture(art, height);
        if (art.IsIcon) picture.Tint = Theme.TextOn(color);
        return picture;
    }

    static Label ButtonText(string text, Color color) => CreateLabel(text, Theme.TextSize, Weight.Black, Theme.TextOn(color));

    /// <summary>Returns the paddings of a label. The rectangle holds those on the left and below as Min, and the others as Max.</summary>
    static Rect Padding(float left, float right, float vertical) => new(Min: new(left, vertical), Max: new(right, vertical));

    static Label CreateLabel(string text, float size, Weight weight, Color color) =>
        CreateElement(text).Add(new Label { Text = text, FontSize = size, Weight = weight, Tint = color, MaxWidth = Theme.TextWidth });

    /// <summary>
    /// Creates an empty node in the world of the current scene. <c>OnCreate</c> of its components is called when you move the node to its
    /// final parent. If you don't move it, this happens in the next frame.
    /// </summary>
    static Node CreateInWorld(string name) => CurrentWorld.SceneRoot.AddUnplaced(name);

    /// <summary>
    /// Creates an empty UI element in the current scene. It waits for its final parent, as in <see cref="CreateInWorld"/>.
    /// </summary>
    static Node CreateElement(string name) => GetOrAddCanvas(CurrentWorld, "Interface", order: 0).AddUnplaced(name).Add<Box>().Node;

    static Node WithElements(this Node container, ReadOnlySpan<Entity> elements)
    {
        foreach (var element in elements) container.AddElement(element);
        return container;
    }
}
