using SkiaSharp;

namespace Whale.Vision.Gratings;

/// <summary>
/// Backgrounds that train the eyes during a game. To add one, call for example <c>Backgrounds.AddChoiceOfGratings();</c> in the scene.
/// </summary>
public static class Backgrounds
{
    /// <summary>Colours of the static stripes. They have less contrast than the moving gratings.</summary>
    static readonly (Color Dark, Color Light) Blue = (Color.Hex("#233D66"), Color.Hex("#2C4D7E"));

    /// <summary>Adds an endless sequence of gratings.</summary>
    /// <param name="difficulty">From 0 (wide stripes) to 2 (narrow stripes).</param>
    public static OvGratingController AddMovingGratings(int difficulty = 0)
    {
        var gratings = AddGratings(difficulty);
        gratings.autoStart = true;
        return gratings;
    }

    /// <summary>
    /// Lets the child choose between wide and narrow stripes each time the scene opens. A button in the corner opens this choice again.
    /// </summary>
    public static OvBackgroundSystem AddChoiceOfGratings()
    {
        var system = Layer().Add<OvBackgroundSystem>();
        // In these names, 02, 06 and 08 stand for the difficulties 0, 1 and 2.
        system.level02Controller = AddGratings(difficulty: 0);
        system.level06Controller = AddGratings(difficulty: 1);
        system.level08Controller = AddGratings(difficulty: 2);
        system.level02Panel = system.level02Controller.Node;
        system.level06Panel = system.level06Controller.Node;
        system.level08Panel = system.level08Controller.Node;

        system.chooseButton = ReopenButton();
        system.level02Button = SampleButton(difficulty: 0);
        system.level06Button = SampleButton(difficulty: 1);
        system.level08Button = SampleButton(difficulty: 2);
        system.levelSelectionPanel = Chooser(system.chooseButton, system.level02Button, system.level06Button, system.level08Button);
        return system;
    }

    /// <summary>
    /// Lets the child choose between wide and narrow static stripes. The returned component does for these stripes what the
    /// <see cref="OvBackgroundSystem"/> does for gratings.
    /// </summary>
    public static qiehuanbeijing AddChoiceOfStripes()
    {
        var system = Layer().Add<qiehuanbeijing>();
        system.image02 = AddStaticStripes(difficulty: 0);
        system.image06 = AddStaticStripes(difficulty: 1);
        system.image08 = AddStaticStripes(difficulty: 2);

        // In these names, "jiandan" means easy, "zhongdeng" medium and "kunnan" hard. "Tuichu" means to leave the current background, and
        // "xuanze" to choose one.
        system.tuichuButton = ReopenButton();
        system.jiandanButton = SampleButton(difficulty: 0);
        system.zhongdengButton = SampleButton(difficulty: 1);
        system.kunnanButton = SampleButton(difficulty: 2);
        system.xuanze = Chooser(system.tuichuButton, system.jiandanButton, system.zhongdengButton, system.kunnanButton);
        return system;
    }

    static OvGratingController AddGratings(int difficulty)
    {
        var grating = Drawing(new Grating(), Screen.Size.X, Screen.Size.Y);
        return AddBackground(grating).Add(new OvGratingController { gratingDisplay = grating, difficultyLevel = difficulty });
    }

    static Node AddStaticStripes(int difficulty)
    {
        var stripeWidth = OvGratingConfig.GetStripeWidthByLevel(difficulty);
        var stripes = new Grating { StripeWidth = stripeWidth, First = Blue.Dark, Second = Blue.Light };
        return AddBackground(Drawing(stripes, Screen.Size.X, Screen.Size.Y));
    }

    /// <summary>Puts a grating behind the game.</summary>
    static Node AddBackground(Grating grating) => Layer(grating).With(new Canvas { Order = -100 });

    /// <summary>
    /// Creates the button with which the child can change the background. It lies in front of all pages, so that it is always available.
    /// </summary>
    static Button ReopenButton()
    {
        var button = Button(Art.Emoji("framed-picture"), Theme.White);
        return button.With(new Canvas { Order = 50 }).At(Anchor.BottomRight);
    }

    /// <summary>Creates a button with a preview of the stripes for this difficulty. Three of these buttons fit side by side.</summary>
    static Button SampleButton(int difficulty)
    {
        var text = difficulty switch
        {
            0 => "简单",
            1 => "中等",
            _ => "困难",
        };
        var stripes = StripesSample(OvGratingConfig.GetStripeWidthByLevel(difficulty));
        var button = Button(stripes, text, Theme.White).Sized(276, Theme.ControlHeight);
        button.Node.Get<Layout>()!.Padding = new(24);
        return button;
    }

    /// <summary>Draws black stripes in a black frame with round corners. One of the stripes is in the middle.</summary>
    static Art StripesSample(float stripeWidth)
    {
        const float width = 320;
        const float height = 210;
        const float radius = 50;
        const float frameWidth = 9;

        return Art.Painted(width, height, canvas =>
        {
            using var paint = new SKPaint { IsAntialias = true, Color = SKColors.Black, StrokeWidth = frameWidth };
            canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, width, height), radius), antialias: true);
            var period = stripeWidth * 2;
            // One stripe is in the middle, at `width / 2`. The others follow at whole periods from there, beginning left of the picture.
            var firstStripeCenter = width / 2 % period - period;
            var firstStripeX = firstStripeCenter - stripeWidth / 2;
            for (var x = firstStripeX; x < width; x += period) canvas.DrawRect(x, 0, stripeWidth, height, paint);

            paint.IsStroke = true;
            var frameRadius = radius - frameWidth / 2;
            canvas.DrawRoundRect(frameWidth / 2, frameWidth / 2, width - frameWidth, height - frameWidth, frameRadius, frameRadius, paint);
        });
    }

    /// <summary>Creates a hidden <see cref="BackgroundChooser"/>.</summary>
    static Node Chooser(Button reopenButton, params ReadOnlySpan<Entity> samples)
    {
        var row = Row(samples);
        var card = Card(row);
        card.Get<RoundedPanel>()!.Color = Theme.Mist;
        var cover = Layer(card).With(new Backdrop()).With(new PausesGame());
        cover.Get<Box>()!.IsModal = true;

        var chooser = new BackgroundChooser { Samples = row, Cover = cover, Card = card, ReopenButton = reopenButton.Node };
        var layer = Page(cover).With(new Canvas { Order = 100 }).With(chooser);
        layer.Hide(); // It has to appear after the component that opens it, because the last one to appear gets the back key first.
        return layer;
    }
}
