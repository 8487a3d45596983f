namespace Whale.Vision.RedBlue;

/// <summary>
/// Shows the progress through two eye tests and the game, as three small pictures. The current step is highlighted, and finished steps have
/// a check mark.
/// </summary>
sealed class ProgressSteps : Component
{
    const float Width = 140, Height = 110, Frame = 10;

    const float PictureHeight = 76;

    /// <summary>The red picture and the blue picture are each this far from the centre.</summary>
    const float Parting = 26;

    const float DimmedAlpha = 0.45f;

    readonly RoundedPanel[] frames = [.. Enumerable.Range(0, 3).Select(_ => Drawing(new RoundedPanel { Radius = 36 }, Width + Frame * 2, Height + Frame * 2))];
    readonly Node[] pictures;
    readonly Picture[] ticks;

    ProgressSteps(Art art, Art game)
    {
        pictures = [Parted(art, Parting), Parted(art, -Parting), Picture(game, PictureHeight).Node];
        ticks = new Picture[pictures.Length];
        for (var i = 0; i < frames.Length; i++)
        {
            frames[i].AddElement(Drawing(new RoundedPanel { Color = Theme.Night, Radius = 28 }, Width, Height)).AddElement(pictures[i]);
            ticks[i] = frames[i].AddElement(Picture(Art.Emoji("check-mark-button"), 64)).At(Width / 2 - 22, 22 - Height / 2);
        }
    }

    /// <param name="art">Picture that appears in each of the two eye tests.</param>
    /// <param name="game">Icon of the game.</param>
    public static ProgressSteps Of(Art art, Art game)
    {
        var steps = new ProgressSteps(art, game);
        return Row([.. steps.frames]).Add(steps);
    }

    /// <param name="lit">Index of the step to highlight.</param>
    /// <param name="done">Number of steps that get a check mark.</param>
    public void Show(int lit, int done)
    {
        for (var i = 0; i < frames.Length; i++)
        {
            frames[i].Color = i == lit ? Theme.Yellow : Color.Clear;
            pictures[i].GetOrAdd<Group>().Alpha = i == lit ? 1 : DimmedAlpha;
            ticks[i].Node.IsActive = i < done;
        }
    }

    public void Praise(int step) => frames[step].MarkCorrect();

    static Node Parted(Art art, float distance)
    {
        var holder = Layer();
        EyePair.Of(art, PictureHeight, holder).Offset = distance;
        return holder;
    }
}
