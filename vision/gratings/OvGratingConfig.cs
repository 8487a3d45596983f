using static Whale.Vision.Gratings.OvGratingConfig.GratingType;
using static Whale.Vision.Gratings.OvGratingConfig.MotionType;

namespace Whale.Vision.Gratings;

/// <summary>The patterns that appear one after another in the background of a game.</summary>
public static class OvGratingConfig
{
    /// <summary>Seconds for which each pattern is visible.</summary>
    const float DisplayTime = 3;

    /// <summary>Swaps the two colours of a pattern, and doesn't move it, although the motion is called SlowTranslate.</summary>
    const MotionType SwapColors = SlowTranslate;

    static readonly Color Red = new(1, 0, 0);
    static readonly Color Yellow = new(1, 235 / 255f, 4 / 255f);

    /// <summary>
    /// The patterns of a <see cref="Grating"/>, each in two colour schemes: black and white, and red and yellow. The numbers are those by
    /// which the grating selects its pattern, see <see cref="GratingPattern"/>.
    /// </summary>
    public enum GratingType
    {
        SolidBlack = 0,
        SolidWhite = 1,
        SolidRed = 2,
        SolidYellow = 3,
        StripeBlackWhite = 6,
        StripeRedYellow = 7,
        CheckerBlackWhite = 11,
        CheckerRedYellow = 12,
        DotBlackWhite = 16,
        DotRedYellow = 17,
        DiamondBlackWhite = 18,
        DiamondRedYellow = 19,
        RadialBlackWhite = 20,
        RadialRedYellow = 21,
        CircleBlackWhite = 24,
        CircleRedYellow = 25,
    }

    /// <summary>How a grating moves. Its numbers are those of <see cref="GratingMotion"/>.</summary>
    public enum MotionType
    {
        Static = 0,
        SlowRotate = 1,

        /// <summary>Not used.</summary>
        Reserved = 2,

        FastBlink = 3,

        /// <summary>This pattern doesn't move, despite its name. Its two colours are swapped every half second.</summary>
        SlowTranslate = 4,

        /// <summary>Has the same effect as <see cref="SlowTranslate"/>.</summary>
        DiagonalTranslate = 5,
    }

    /// <param name="displayTime">Duration in seconds.</param>
    /// <param name="motionSpeed">Sets <see cref="Grating.Speed"/>, whose unit depends on the motion.</param>
    public sealed record GratingData(
        GratingType type, MotionType motion, float displayTime, float stripeWidth, float motionSpeed, Color color1, Color color2);

    /// <summary>
    /// Returns 42 gratings, which are shown for 3 seconds each. They are for far-sighted children (hyperopia), the only type of amblyopia
    /// that parents can select.
    /// </summary>
    public static List<GratingData> GetHyperopiaGratings(float stripeWidth, float rotateSpeed)
    {
        var gratings = new List<GratingData>();
        AddSwappingPatterns();
        AddGroup((StripeBlackWhite, SlowRotate, rotateSpeed), (CheckerBlackWhite, SlowRotate, rotateSpeed));
        AddGroup((DotBlackWhite, SlowRotate, rotateSpeed), (DiamondBlackWhite, SlowRotate, rotateSpeed));
        AddGroup((RadialBlackWhite, SlowRotate, rotateSpeed), (CircleBlackWhite, FastBlink, 1.5f));
        AddSwappingPatterns();
        return gratings;

        void AddSwappingPatterns()
        {
            AddGroup((StripeBlackWhite, SwapColors, 2), (CheckerBlackWhite, SwapColors, 2));
            AddGroup((DotBlackWhite, SwapColors, 2), (DiamondBlackWhite, SwapColors, 2));
        }

        // Adds plain colours that blink, and then these patterns.
        void AddGroup(params ReadOnlySpan<(GratingType BlackWhite, MotionType Motion, float Speed)> patterns)
        {
            Add(SolidBlack, SolidRed, FastBlink, speed: 1);
            foreach (var (blackWhite, motion, speed) in patterns)
            {
                // The number after a black and white pattern is the same pattern in red and yellow.
                var redYellow = blackWhite + 1;
                Add(blackWhite, redYellow, motion, speed);
            }
        }

        void Add(GratingType blackWhite, GratingType redYellow, MotionType motion, float speed)
        {
            gratings.Add(new(blackWhite, motion, DisplayTime, stripeWidth, speed, Color.Black, Color.White));
            gratings.Add(new(redYellow, motion, DisplayTime, stripeWidth, speed, Red, Yellow));
        }
    }

    /// <summary>Returns the width of a stripe in screen points.</summary>
    public static float GetStripeWidthByLevel(int level) => level switch
    {
        0 => 80,
        2 => 30,
        _ => 50, // level 1
    };

    /// <summary>
    /// Returns the rotation speed in radians per second. A full rotation takes 20 s at level 0, and 8 s at levels 1 and 2.
    /// </summary>
    public static float GetRotateSpeedByLevel(int level) => level is 1 or 2 ? 0.7854f : 0.3142f;
}
