namespace Whale.Kit;

/// <summary>
/// The words in which a scene is laid out, and with which a game adds to it while it runs. What a word makes stands on the
/// screen until it is given to another one: <c>Panel("Ready?", Row(Button("Yes"), Button("No")))</c>.
/// </summary>
public static class Widgets
{
    /// <summary>The child into which a panel, a list or a button puts what it holds.</summary>
    internal const string Content = "Content";

    const float LevelButtonSize = 184, LevelGap = 20;

    static readonly Vector2 WideButton = new(320, Theme.ControlHeight);
    static readonly Vector2 RoundButton = new(Theme.ControlHeight);
    static readonly Vector2 LargeButton = new(230);

    // ---- What holds other things ----

    /// <summary>A page of the game: a white card in the middle, its items one below the other. It covers all beneath it.</summary>
    public static Node Panel(string title, params ReadOnlySpan<Entity> items)
    {
        var card = Card(items).Named(Content);
        if (title != "") card.Put(Title(title)).Node.SiblingIndex = 0;
        var panel = Layer(card).Named(title);
        panel.Get<Box>()!.BlocksPointer = true;
        panel.Add(new Entrance { Card = card });
        panel.Add<PausesTrainingTime>();
        return panel;
    }

    /// <summary>A panel over the running game, which is dimmed.</summary>
    public static Node Popup(string title, params ReadOnlySpan<Entity> items)
    {
        var popup = Panel(title, items);
        popup.Add<Dimmer>();
        return popup;
    }

    /// <summary>The pages of a game. The first is open until the game opens another one: <c>gamePanel.Open(back: ShowStart)</c>.</summary>
    public static Pages Pages(params ReadOnlySpan<Node> pages) => Layer([.. pages]).Named("Pages").Add<Pages>();

    /// <summary>The page on which the child chooses the eye that is to be trained. The one of last time is marked, in all games.</summary>
    /// <param name="example">Of the game, seen in small: the child is to know at once what it will play.</param>
    public static Node EyePanel(Action<Eye> choose, Entity example)
    {
        const float zoom = 0.75f;
        var choice = new EyeChoice(choose);
        var size = example.ToNode().Get<Box>()!.Size * zoom;
        var preview = Make("Preview").Sized(size.X, size.Y);
        preview.Put(example.ToNode()).Zoom = zoom;
        return Panel("要练哪只眼睛？", preview, choice.Tiles, Text(Glasses.Sides)).With(choice);
    }

    /// <summary>Leads from a round back to the page of the eyes.</summary>
    public static Button EyeButton(Node eyePanel) => Button(Glasses.Worn, Theme.White, () => eyePanel.Open()).WithConfirmation();

    /// <summary>Covers the screen and can't be seen: for what stands at the edges, or anywhere, while the game runs.</summary>
    public static Node Layer(params ReadOnlySpan<Entity> items)
    {
        var layer = Make("Layer");
        var box = layer.Get<Box>()!;
        (box.AnchorMin, box.AnchorMax, box.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        return layer.Holding(items);
    }

    /// <summary>A white card around some things, one below the other.</summary>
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

    public static Node Grid(int columns, params ReadOnlySpan<Entity> items) =>
        Make("Grid").Add(new Layout { Columns = columns, Gap = new(Theme.Gap) }).Node.Holding(items);

    /// <summary>A column that is scrolled where it is longer than its window.</summary>
    public static ScrollList List(float width, float height, params ReadOnlySpan<Entity> items)
    {
        var list = Make("List").Sized(width, height).Add<ScrollList>();
        list.Content.Node.Add(new Layout { Columns = 1, Gap = new(Theme.Gap), Padding = new(0, Theme.Rise), MinSize = new(width, 0) });
        list.Node.Add(new ListLook { List = list });
        list.Node.Holding(items);
        return list;
    }

    // ---- What is read and seen ----

    /// <summary>A picture in the world, so many units wide; ten units are as high as the screen.</summary>
    public static Picture Sprite(Art art, float width) => OpenWorld.SceneRoot.AddUnplaced("Sprite").Sprite(art, width);

    /// <summary>Somebody in the world, so many units high; the head is a round face such as <c>Art.Icon("fox")</c>.</summary>
    public static Figure Figure(Art head, Color coat, float height) => OpenWorld.SceneRoot.AddUnplaced("Figure").Figure(head, coat, height);

    /// <summary>Things that come again and again along the way through a flat world: each stands at its place in a tile so many units long.</summary>
    /// <param name="order">See <see cref="Drawable.Order"/>.</param>
    public static Node Wayside(float length, int order, params ReadOnlySpan<(Art Look, float Width, float X, float Y)> items)
    {
        const float reach = 16;
        var tiles = (int)MathF.Ceiling(reach / length);
        var strip = OpenWorld.SceneRoot.AddChild("Wayside").With(new RepeatingBackground { Length = length });
        for (var tile = -tiles; tile <= tiles; tile++)
            foreach (var (look, width, x, y) in items) strip.AddChild("Thing").At(tile * length + x, y).Sprite(look, width).Order = order;
        return strip;
    }

    /// <summary>Water without an end in a flat world, up to a height. What has an order from 2 to 4 swims in it.</summary>
    public static void Water(float surface)
    {
        const float length = 4;
        Wayside(length, 1, (Waves.Behind, length + 0.02f, 0, surface - 4.5f));
        Wayside(length, 5, (Waves.Before, length, 1.3f, surface - 0.95f));
    }

    public static Label Title(string text) => Letters(text, Theme.TitleSize, Weight.Black, Theme.Ink);
    public static Label Text(string text) => Letters(text, Theme.TextSize, Weight.Bold, Theme.Ink);
    public static Label Note(string text) => Letters(text, Theme.NoteSize, Weight.Bold, Theme.FaintInk);
    public static Label Number(string text) => Letters(text, Theme.NumberSize, Weight.Black, Theme.Ink);

    /// <summary>Large letters with an outline, which can be read on any ground.</summary>
    public static Label Banner(string text, Color? color = null)
    {
        var label = Letters(text, Theme.NumberSize, Weight.Black, color ?? Theme.Yellow);
        (label.Outline, label.OutlineWidth) = (Theme.Ink, Theme.OutlineWidth);
        return label;
    }

    /// <summary>A few words on a plate of their own, such as a level or what somebody says.</summary>
    public static Label Tag(string text, Color color)
    {
        var node = Make(text);
        node.Add(new RoundedPanel { Color = color, Radius = 40 });
        var padding = new Vector2(32, 12);
        return node.Add(new Label { Text = text, FontSize = Theme.NoteSize, Tint = Theme.TextOn(color), Padding = new(padding, padding) });
    }

    /// <summary>A picture on the interface, so many points high.</summary>
    public static Picture Picture(Art art, float height)
    {
        var width = height * art.Size.X / art.Size.Y;
        return Make("Picture").Sized(width, height).Add(new Picture { Art = art });
    }

    /// <summary>Something of the game's own that draws itself, on the interface.</summary>
    public static T Drawing<T>(T drawing, float width, float height) where T : Drawable =>
        Make(typeof(T).Name).Sized(width, height).Add(drawing);

    public static Bar Bar(Color? color = null, float width = 700) =>
        Make("Bar").Sized(width, 44).Add(new Bar { Color = color ?? Theme.Green });

    /// <summary>For the page of a result: <c>stars.Count = 2</c>.</summary>
    public static Stars Stars()
    {
        Picture[] all = [.. Enumerable.Range(0, 3).Select(_ => Picture(Art.Icon("star"), 170))];
        return Row(all).Add(new Stars { All = all });
    }

    /// <summary>A small dark plate with a picture and a text that the game changes: points, lives, seconds.</summary>
    public static Label Counter(Art picture, string text)
    {
        const float size = 64;
        var node = Make(text);
        node.Add(new RoundedPanel { Color = Theme.Night.WithAlpha(0.75f) });
        var sign = node.Put(Picture(picture, size)).At(Anchor.Left);
        sign.Node.Get<Box>()!.Offset = new(30, 0);
        var padding = new Rect(new(50 + size, 20), new(44, 20));
        return node.Add(new Label { Text = text, Weight = Weight.Black, FontSize = Theme.TextSize, Padding = padding });
    }

    /// <summary>Counts a round down and ends it: <c>clock.Begin(60, End)</c>.</summary>
    /// <param name="warnsAt">Seconds left from which on it is red.</param>
    /// <param name="written">What is read on it, such as "01:15" if you don't say.</param>
    public static Clock Clock(float warnsAt = 10, Func<float, string>? written = null) =>
        Counter(Art.Icon("hourglass-not-done"), "").Node.Add(new Clock { WarnsAt = warnsAt, Written = written ?? GameExtensions.ToClock });

    // ---- What the player uses ----

    public static Button Button(string text, Color? color = null, Action? click = null) =>
        Body(text, color ?? Theme.Coral, click, WideButton, [ButtonText(text, color ?? Theme.Coral)]);

    /// <summary>A round button with a picture.</summary>
    public static Button Button(Art picture, Color? color = null, Action? click = null) =>
        Body("Button", color ?? Theme.Blue, click, RoundButton, [ButtonPicture(picture, 76, color ?? Theme.Blue)]);

    /// <summary>A button with a picture before its text.</summary>
    public static Button Button(Art picture, string text, Color? color = null, Action? click = null) =>
        Body(text, color ?? Theme.Coral, click, WideButton, [ButtonPicture(picture, 76, color ?? Theme.Coral), ButtonText(text, color ?? Theme.Coral)]);

    /// <summary>Begins the game anew while it runs.</summary>
    public static Button RestartButton(Action click) => Button(Signs.Again, Theme.Blue, click).WithConfirmation();

    /// <summary>Lets the first click only ask, by a question mark over the button, so that a slip throws nothing away.</summary>
    /// <param name="isNeeded">Whether there is something to lose at the moment: always, if nothing is said.</param>
    public static Button WithConfirmation(this Button button, Func<bool>? isNeeded = null)
    {
        var mark = Picture(Art.Icon("red-question-mark"), 96);
        mark.Node.Get<Box>()!.Anchor = Vector2.One;
        button.Put(Layer(mark));
        button.Node.Add(new ClickConfirmation { Mark = mark.Node, IsNeeded = isNeeded ?? (() => true) });
        return button;
    }

    /// <summary>A few words to press, for what is read and not played.</summary>
    public static Button Link(string text)
    {
        var link = Letters(text, Theme.NoteSize, Weight.Bold, Theme.Edge(Theme.Blue)).Node.Add<Button>();
        link.Pressed.Bind(() =>
        {
            link.World.Sound.Play(Sounds.Click);
            link.Pop(1.08f);
        });
        return link;
    }

    /// <summary>A large round button for the edge of the screen, to be held down while the game runs. An arrow has its key too.</summary>
    public static Button HoldButton(Art picture, Color? color = null)
    {
        var button = Body("Button", color ?? Theme.Blue, null, LargeButton, [ButtonPicture(picture, 130, color ?? Theme.Blue)]);
        if (Signs.KeyOf(picture) is { } key) button.WithKey(key);
        return button;
    }

    /// <summary>A round field with a knob that shows a direction while it is dragged.</summary>
    public static Joystick Joystick()
    {
        var joystick = Make("Joystick").Sized(320, 320).Add<Joystick>();
        joystick.Node.Add(new JoystickLook { Joystick = joystick });
        return joystick;
    }

    /// <summary>A large button with a picture, and a text below it if there is one: an answer, a game, a figure to choose.</summary>
    public static Button Tile(Art picture, string text = "", Color? color = null, Action? click = null)
    {
        var look = ButtonPicture(picture, 170, color ?? Theme.White);
        var items = text == "" ? (Entity[])[look] : [look, ButtonText(text, color ?? Theme.White)];
        var tile = Body(text, color ?? Theme.White, click, new(260, 250), items);
        tile.Node.Child(Content)!.Get<Layout>()!.Columns = 1;
        tile.Node.Get<ButtonLook>()!.Radius = Theme.Radius;
        return tile;
    }

    /// <summary>Turns all sound of the game off and on. The game remembers it as its <see cref="GameScene.MuteSetting"/>.</summary>
    public static Button MuteButton() =>
        Button(Art.Sign("speaker"), Theme.Purple).With(new MuteLook { mute = OpenWorld.SceneRoot.Get<Mute>()! });

    /// <summary>Turns the music off and on. The game remembers it under this name.</summary>
    public static Toggle MusicToggle(string setting) => SoundToggle("音乐", setting, (sound, volume) => sound.Music.FadeTo(volume));

    /// <summary>Turns all sounds but the music off and on.</summary>
    public static Toggle EffectsToggle(string setting) => SoundToggle("音效", setting, (sound, volume) => sound.Effects.FadeTo(volume));

    /// <summary>Turns all sound off and on, where one switch is enough.</summary>
    public static Toggle SoundToggle(string setting) => SoundToggle("声音", setting, (sound, volume) => sound.Volume = volume);

    static Toggle SoundToggle(string text, string setting, Action<Sound, float> setVolume)
    {
        var toggle = Toggle(text, isOn: true);
        OpenWorld.SceneRoot.Add(new SoundSwitch(toggle, setting, setVolume));
        return toggle;
    }

    /// <summary>The levels to choose from. Each opens when the one before it is won: <c>levels.Win()</c>.</summary>
    /// <param name="pack">Tells several lists of one game apart.</param>
    /// <param name="isOpen">Tells which of them are open from the beginning.</param>
    public static Levels Levels(int count, Game game, string pack = "", Predicate<int>? isOpen = null)
    {
        const int rowsInSight = 3, scrollBar = 40;
        var levels = new Levels(count, pack, game, isOpen);
        var tiles = Grid(Kit.Levels.Columns);
        tiles.Get<Layout>()!.Gap = new(LevelGap);
        for (var level = 1; level <= count; level++) tiles.Put(LevelButton(levels, level));
        if (count <= Kit.Levels.Columns * rowsInSight) return tiles.Add(levels);
        const float step = LevelButtonSize + LevelGap;
        return List(Kit.Levels.Columns * step + scrollBar, rowsInSight * step - LevelGap + Theme.Rise * 2, tiles).Node.Add(levels);
    }

    static Button LevelButton(Levels levels, int level)
    {
        var number = Title($"{level}");
        var face = Drawing(new LevelFace { Levels = levels, Level = level, Number = number }, 160, 150);
        face.Put(number);
        var button = Body($"Level {level}", Theme.Blue, () => levels.Play(level), new(LevelButtonSize), [face]);
        button.Node.Get<Layout>()!.Padding = default;
        button.Node.Get<ButtonLook>()!.Radius = Theme.Radius;
        return button;
    }

    /// <summary>Cells for the pieces of a game, which may be nodes, pictures or components of its own.</summary>
    public static Board<T> Board<T>(int columns, int rows, float cellSize) where T : Entity =>
        Make("Board").Sized(columns * cellSize, rows * cellSize).Add(new Board<T>(columns, rows, cellSize));

    public static Toggle Toggle(string text, bool isOn = false)
    {
        var look = Make("Switch").Sized(180, 104);
        var toggle = Row(look, Text(text)).Named(text).Add(new Toggle { IsOn = isOn });
        look.Add(new SwitchLook { Toggle = toggle });
        return toggle;
    }

    public static Slider Slider(float width = 700)
    {
        var slider = Make("Slider").Sized(width, 104).Add(new Slider { Margin = 52 });
        slider.Node.Add(new SliderLook { Slider = slider });
        return slider;
    }

    /// <summary>A field for a line of text, with a hint that is read while it is empty.</summary>
    public static TextInput TextInput(string hint, float width = 700)
    {
        var field = Make("Text input").Sized(width, Theme.ControlHeight).Add<TextInput>();
        var window = Make("Window").Sized(width - InputLook.Inset * 2, Theme.ControlHeight).Add<Clip>();
        var text = Text("").At(Anchor.Left);
        text.Node.Get<Box>()!.Offset = default;
        (text.HasMarks, text.MaxWidth) = (false, 0);
        window.Put(text);
        field.Put(window);
        field.Node.Add(new InputLook { Field = field, Hint = hint, Text = text });
        return field;
    }

    // ---- What happens on the whole screen ----

    /// <summary>Counts down in large numbers, and then the game begins, unless what this returns is destroyed before.</summary>
    public static Node Countdown(int from, Action begin)
    {
        var number = Sky(OpenWorld).Put(Banner(""));
        number.FontSize = 320;
        return number.Node.Add(new Countdown { Number = number, Left = from, Begin = begin }).Node;
    }

    /// <summary>Paper of all colours rains down: something great was done. What this returns may be faded out before it is over.</summary>
    public static Node Celebrate() => Sky(OpenWorld).AddChild("Confetti").Add<Confetti>().Node;

    public static void ShakeScreen(float strength = 24)
    {
        var world = OpenWorld;
        world.SceneRoot.Animate(1, 0, 0.4f, left => world.ShakeOffset = Motion.Tremor(left) * strength).InRealTime();
    }

    // ---- How they are made ----

    static World OpenWorld => World.Current ?? throw new InvalidOperationException("No world runs on this thread.");

    /// <summary>Lies over everything else in a scene.</summary>
    internal static Node Sky(World world) => Canvas(world, "Sky", 900);

    static Node Canvas(World world, string name, int order)
    {
        // A hand in play asks for it in each frame, so that a lambda would be litter.
        foreach (var node in world.SceneRoot.Children)
            if (node.Name == name && node.Get<Canvas>()) return node;
        return world.SceneRoot.AddChild(name).Add(new Canvas { Order = order }).Node;
    }

    static Button Body(string name, Color color, Action? click, Vector2 size, ReadOnlySpan<Entity> items)
    {
        var content = Row(items).Named(Content);
        content.Get<Layout>()!.Gap = new(20);
        var node = Make(name);
        node.Add(new Layout { Padding = size.X > size.Y ? new(56, 24) : new(24), MinSize = size });
        var button = node.Add<Button>();
        node.Add(new ButtonLook { Color = color, Top = content });
        node.Put(content);
        if (click != null) button.Clicked.Bind(click);
        return button;
    }

    /// <summary>A sign is written like a text; other pictures have their colours.</summary>
    static Picture ButtonPicture(Art art, float height, Color color)
    {
        var picture = Picture(art, height);
        if (art.IsSign) picture.Tint = Theme.TextOn(color);
        return picture;
    }

    static Label ButtonText(string text, Color color) => Letters(text, Theme.TextSize, Weight.Black, Theme.TextOn(color));

    static Label Letters(string text, float size, Weight weight, Color color) =>
        Make(text).Add(new Label { Text = text, FontSize = size, Weight = weight, Tint = color, MaxWidth = Theme.TextWidth });

    /// <summary>A new thing on the interface of the open scene.</summary>
    static Node Make(string name) => Canvas(OpenWorld, "Interface", 0).AddUnplaced(name).Add<Box>().Node;

    static Node Holding(this Node holder, ReadOnlySpan<Entity> items)
    {
        foreach (var item in items) holder.Put(item);
        return holder;
    }
}
