using SkiaSharp;

namespace Whale.Vision.Gratings;

/// <summary>
/// Backgrounds that train the eyes during a game. To add one, call for example <c>Backgrounds.Gratings();</c> in the scene.
/// </summary>
public static class Backgrounds
{
    /// <summary>Colours of the static stripes. They have less contrast than the moving gratings.</summary>
    static readonly (Color Dark, Color Light) Blue = (Color.Hex("#233D66"), Color.Hex("#2C4D7E"));

    /// <summary>Adds an endless sequence of gratings.</summary>
    /// <param name="difficulty">From 0 (wide stripes) to 2 (narrow stripes).</param>
    public static OvGratingController Gratings(int difficulty = 0)
    {
        var gratings = Moving(difficulty);
        gratings.autoStart = true;
        return gratings;
    }

    /// <summary>
    /// Lets the child choose between wide and narrow stripes each time the scene opens. A button in the corner opens this choice again.
    /// </summary>
    public static OvBackgroundSystem ChoiceOfGratings()
    {
        var system = Layer().Add<OvBackgroundSystem>();
        system.level02Panel = (system.level02Controller = Moving(0)).Node;
        system.level06Panel = (system.level06Controller = Moving(1)).Node;
        system.level08Panel = (system.level08Controller = Moving(2)).Node;
        system.chooseButton = ReopenButton();
        system.levelSelectionPanel = Choice(
            system.chooseButton, system.level02Button = Sample(0), system.level06Button = Sample(1), system.level08Button = Sample(2));
        return system;
    }

    /// <summary>Lets the child choose between wide and narrow static stripes.</summary>
    public static qiehuanbeijing ChoiceOfStripes()
    {
        var system = Layer().Add<qiehuanbeijing>();
        (system.image02, system.image06, system.image08) = (Still(0), Still(1), Still(2));
        system.tuichuButton = ReopenButton();
        system.xuanze = Choice(
            system.tuichuButton, system.jiandanButton = Sample(0), system.zhongdengButton = Sample(1), system.kunnanButton = Sample(2));
        return system;
    }

    static OvGratingController Moving(int difficulty)
    {
        var grating = Drawing(new Grating(), Screen.Size.X, Screen.Size.Y);
        return Behind(grating).Add(new OvGratingController { gratingDisplay = grating, difficultyLevel = difficulty });
    }

    static Node Still(int difficulty)
    {
        var stripes = new Grating { StripeWidth = OvGratingConfig.GetStripeWidthByLevel(difficulty), First = Blue.Dark, Second = Blue.Light };
        return Behind(Drawing(stripes, Screen.Size.X, Screen.Size.Y));
    }

    static Node Behind(Grating grating) => Layer(grating).With(new Canvas { Order = -100 });

    /// <summary>
    /// Creates the button with which the child can change the background. It lies in front of all pages, so that it is always available.
    /// </summary>
    static Button ReopenButton() => Button(Art.Emoji("framed-picture"), Theme.White).With(new Canvas { Order = 50 }).At(Anchor.BottomRight);

    /// <summary>Creates a hidden <see cref="BackgroundChooser"/>.</summary>
    static Node Choice(Button reopenButton, params ReadOnlySpan<Entity> samples)
    {
        var row = Row(samples);
        var card = Card(row);
        card.Get<RoundedPanel>()!.Color = Theme.Mist;
        var cover = Layer(card).With(new Backdrop()).With(new PausesGame());
        cover.Get<Box>()!.IsModal = true;
        var choice = Layer(cover).With(new Canvas { Order = 100 }).With(new BackgroundChooser { Samples = row, Cover = cover, Card = card, ReopenButton = reopenButton.Node });
        // The chooser must appear after the other components, because the last component to appear receives the back key first.
        choice.Hide();
        return choice;
    }

    /// <summary>Creates a button with a preview of the stripes for this difficulty. Three of these buttons fit side by side.</summary>
    static Button Sample(int difficulty)
    {
        const float width = 320, height = 210, radius = 50, rim = 9;
        var stripe = OvGratingConfig.GetStripeWidthByLevel(difficulty);
        var stripes = Art.Draw(width, height, canvas =>
        {
            using var paint = new SKPaint { IsAntialias = true, Color = SKColors.Black, StrokeWidth = rim };
            canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, width, height), radius), antialias: true);
            for (var x = width / 2 % (stripe * 2) - stripe / 2; x < width; x += stripe * 2) canvas.DrawRect(x, 0, stripe, height, paint);
            paint.IsStroke = true;
            canvas.DrawRoundRect(rim / 2, rim / 2, width - rim, height - rim, radius - rim / 2, radius - rim / 2, paint);
        });
        var button = Button(stripes, difficulty switch { 0 => "简单", 1 => "中等", _ => "困难" }, Theme.White).Sized(276, Theme.ControlHeight);
        button.Node.Get<Layout>()!.Padding = new(24);
        return button;
    }
}
