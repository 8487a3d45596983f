namespace Whale.TapGames.StopWatch;

/// <summary>Shows the time as a ring of beads. One bead after another lights up, and after ten seconds the ring is complete.</summary>
public sealed class Dial : Drawable
{
    /// <summary>Number of beads, including the star at the top.</summary>
    const int BeadCount = 100;

    /// <summary>Seconds until the next bead lights up.</summary>
    const float BeadSeconds = 0.1f;

    /// <summary>Seconds until the ring is complete.</summary>
    const float CircleSeconds = 10;

    /// <summary>Number of failed tries that are marked with a fish.</summary>
    const int MaxFish = 8;

    /// <summary>When the stopwatch shows this many seconds, the dial begins to pulse more strongly and to play notes.</summary>
    const int FinaleStart = 7;

    /// <summary>Colours of the beads, one for every ten beads.</summary>
    static readonly Color[] Colors =
    [
        Theme.Blue, Theme.Blue, Theme.Teal, Theme.Teal, Theme.Green, Theme.Green, Theme.Yellow, Theme.Amber, Theme.Coral, Theme.Red,
    ];

    static readonly Art Star = Art.Emoji("star");
    static readonly Art Fish = Art.Emoji("fish");

    /// <summary>Full seconds that the stopwatch showed in the previous frame.</summary>
    int second;

    /// <summary>The ten-second challenge, whose time the dial shows.</summary>
    public required ShiMiaoTiaoZhan Game { get; init; }

    /// <summary>The digits in the middle of the dial.</summary>
    public required Label Number { get; init; }

    protected override void OnUpdate()
    {
        // The digits gradually turn green in the last three seconds before the target time, and dark again after it.
        var secondsFromTarget = MathF.Abs((float)Game.elapsedTime - CircleSeconds);
        var greenFraction = MathF.Max(0, 1 - secondsFromTarget / 3);
        Number.Tint = Color.Lerp(Theme.Ink, Theme.DarkerShade(Theme.Green), greenFraction);

        var currentSecond = (int)Game.elapsedTime;
        if (second == currentSecond) return;
        second = currentSecond;
        if (Game.isTiming && second is > 0 and < 10) Beat();
    }

    void Beat()
    {
        var isFinale = second >= FinaleStart;
        this.PunchScale(isFinale ? 1.04f : 1.015f);
        if (isFinale) Sound.Play(Sounds.Combo(second - FinaleStart + 1));
    }

    protected override void Draw(Painter painter)
    {
        var radius = Area.Size.X / 2;
        painter.Shadow(Area.Moved(new Vector2(0, -14)), radius, 26, Theme.Ink.WithAlpha(0.25f));
        painter.RoundedRect(Area, radius, Theme.White);

        var beadRadius = radius - 44;
        for (var bead = 1; bead < BeadCount; bead++)
        {
            var isFullSecond = bead % 10 == 0;
            painter.Circle(Spot(bead * BeadSeconds, beadRadius), isFullSecond ? 30 : 17, ColorOf(bead));
        }
        foreach (var time in Game.FailedTimes.TakeLast(MaxFish))
        {
            painter.Draw(Fish, Rect.Around(Spot((float)time, radius + 34), new(64)));
        }
        painter.Draw(Star, Rect.Around(Spot(CircleSeconds, beadRadius), new(110)));
    }

    /// <summary>Returns the colour of a bead. Beads that light up for the second time turn purple.</summary>
    Color ColorOf(int bead)
    {
        var passedBeads = Game.elapsedTime / BeadSeconds;
        if (passedBeads < bead) return Theme.Mist;
        var isSecondTime = passedBeads >= bead + BeadCount;
        return isSecondTime ? Theme.Purple : Colors[bead / 10];
    }

    /// <summary>Returns the point on a circle for this many seconds. The seconds run clockwise, starting at the top.</summary>
    Vector2 Spot(float seconds, float radius)
    {
        const float degreesPerSecond = 360 / CircleSeconds;
        return Area.Center + Angles.Direction(90 - seconds * degreesPerSecond) * radius;
    }
}
