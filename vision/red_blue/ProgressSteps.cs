namespace Whale.Vision.RedBlue;

/// <summary>
/// Shows the progress through two eye tests (convergence and divergence) and the game, as three small pictures. The current step is
/// highlighted, and finished steps have a check mark.
/// </summary>
sealed class ProgressSteps : Component
{
    const int StepCount = 3;

    // Size of each step without its frame.
    const float Width = 140;
    const float Height = 110;

    const float FrameWidth = 10;
    const float PictureHeight = 76;

    /// <summary>Distance of the red picture and of the blue picture from the centre.</summary>
    const float EyeOffset = 26;

    const float DimmedAlpha = 0.45f;

    readonly RoundedPanel[] frames = new RoundedPanel[StepCount];
    readonly Node[] pictures;
    readonly Picture[] checkMarks = new Picture[StepCount];

    ProgressSteps(Art art, Art gameIcon)
    {
        var convergence = SeparatedPictures(art, EyeOffset);
        var divergence = SeparatedPictures(art, -EyeOffset);
        pictures = [convergence, divergence, Picture(gameIcon, PictureHeight).Node];

        for (var i = 0; i < StepCount; i++)
        {
            frames[i] = Drawing(new RoundedPanel { Radius = 36 }, Width + FrameWidth * 2, Height + FrameWidth * 2);
            var panel = frames[i].AddElement(Drawing(new RoundedPanel { Color = Theme.Night, Radius = 28 }, Width, Height));
            panel.AddElement(pictures[i]);
            var checkMark = frames[i].AddElement(Picture(Art.Emoji("check-mark-button"), height: 64));
            checkMarks[i] = checkMark.At(Width / 2 - 22, 22 - Height / 2); // in the lower right corner
        }
    }

    /// <param name="art">Picture that appears in each of the two eye tests.</param>
    public static ProgressSteps Of(Art art, Art gameIcon)
    {
        var steps = new ProgressSteps(art, gameIcon);
        var row = Row([.. steps.frames]);
        return row.Add(steps); // The component belongs to the row, which contains its frames.
    }

    static Node SeparatedPictures(Art art, float offset)
    {
        var holder = Layer();
        RedBluePair.Add(art, PictureHeight, holder).Offset = offset;
        return holder;
    }

    /// <param name="current">Index of the step to highlight.</param>
    /// <param name="done">Number of steps that get a check mark.</param>
    public void Show(int current, int done)
    {
        for (var i = 0; i < StepCount; i++)
        {
            var isCurrent = i == current;
            frames[i].Color = isCurrent ? Theme.Yellow : Color.Clear;
            pictures[i].GetOrAdd<FadeGroup>().Alpha = isCurrent ? 1 : DimmedAlpha;
            checkMarks[i].Node.IsActive = i < done;
        }
    }

    /// <summary>
    /// Celebrates a finished step with a large check mark, which disappears after a moment. Those of <see cref="Show"/> stay.
    /// </summary>
    public void MarkCorrect(int step) => frames[step].MarkCorrect();
}
