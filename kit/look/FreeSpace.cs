namespace Whale.Kit;

/// <summary>
/// Finds the position at which the help card covers as little of the game as possible. To do so, it records where objects are on the
/// screen.
/// </summary>
sealed class FreeSpace
{
    /// <summary>Smallest distance between the help card and the edge of the screen, in screen points.</summary>
    const float Margin = 16;

    /// <summary>The help card should be at least this far from all objects, in screen points.</summary>
    const float SafetyMargin = 110;

    /// <summary>Penalty for an object that is only close to the help card. The penalty for covering a picture is 1.</summary>
    const float MarginWeight = 0.12f;

    /// <summary>Penalty for placing the help card in the centre of the screen, where most of the game happens.</summary>
    const float CenterWeight = 3;

    /// <summary>Number of positions to try for the help card, horizontally and vertically.</summary>
    const int Columns = 17;
    const int Rows = 11;

    /// <summary>Penalty if the help card covers text. The penalty for a picture is 1.</summary>
    const int TextWeight = 3;

    /// <summary>Penalty if the help card covers an object that the player can touch.</summary>
    const int TouchableWeight = 8;

    /// <summary>
    /// Possible widths of the help card in screen points. Narrower cards have a penalty, so that the card is no narrower than necessary.
    /// </summary>
    static readonly (float Width, float Penalty)[] CardWidths = [(440, 0), (370, 0.2f), (310, 0.4f)];

    /// <summary>
    /// Areas where the game has shown objects, each with the penalty for covering it with the help card. An object that stands still counts
    /// once, and a moving one in each of its positions.
    /// </summary>
    readonly HashSet<(Rect Area, int Weight)> recordedAreas = [];

    public void Clear() => recordedAreas.Clear();

    public void RecordObjects(World world)
    {
        foreach (var drawable in world.FindAll<Drawable>())
        {
            if (drawable is not Backdrop) recordedAreas.Add((VisibleArea.OnCanvas(drawable.Node), WeightOf(drawable)));
        }
    }

    /// <summary>
    /// Returns the zoom with which the help card covers as little of the game as possible, and its position relative to the centre of the
    /// screen.
    /// </summary>
    /// <param name="size">Size of the card at a zoom of 1, in screen points.</param>
    public (float Zoom, Vector2 Position) Find(Vector2 size)
    {
        var bestCard = (Zoom: 1f, Position: Vector2.Zero);
        var lowestPenalty = float.PositiveInfinity;
        foreach (var (zoom, card, penaltyWithoutObjects) in PossibleCards(size))
        {
            var penalty = penaltyWithoutObjects + PenaltyForObjects(card, maxPenalty: lowestPenalty);
            if (penalty >= lowestPenalty) continue;
            lowestPenalty = penalty;
            bestCard = (zoom, card.Center);
        }
        return bestCard;
    }

    /// <summary>Returns all zooms and areas that the help card can have, each with its penalty on an empty screen.</summary>
    static IEnumerable<(float Zoom, Rect Area, float PenaltyWithoutObjects)> PossibleCards(Vector2 size)
    {
        foreach (var (width, widthPenalty) in CardWidths)
        {
            var zoom = width / size.X;
            var maxOffset = (Screen.Size - size * zoom) / 2 - new Vector2(Margin);
            for (var column = 0; column < Columns; column++)
            {
                for (var row = 0; row < Rows; row++)
                {
                    // Between (-1, -1), which is the lower left corner of the screen, and (1, 1).
                    var relativePosition = new Vector2(column * 2f / (Columns - 1) - 1, row * 2f / (Rows - 1) - 1);
                    var centrality = (1 - MathF.Abs(relativePosition.X)) * (1 - MathF.Abs(relativePosition.Y));
                    var card = Rect.Around(relativePosition * maxOffset, size * zoom);
                    yield return (zoom, card, widthPenalty + centrality * CenterWeight);
                }
            }
        }
    }

    static int WeightOf(Drawable drawable)
    {
        for (var node = drawable.Node; node; node = node.Parent)
        {
            var isInTouchableUI = node.Get<Canvas>() is { HidesPressesFromGame: true };
            var isTouchable = node.HandlesPointer || node.Get<Collider>() || isInTouchableUI;
            if (isTouchable) return TouchableWeight;
        }
        return drawable is Label ? TextWeight : 1;
    }

    /// <summary>
    /// Returns the total penalty for all objects that the help card would cover or be close to. Stops adding once the total reaches the
    /// maximum, because moving objects can have more than a thousand areas.
    /// </summary>
    float PenaltyForObjects(Rect card, float maxPenalty)
    {
        var sum = 0f;
        var cardWithMargin = card.Grown(SafetyMargin);
        foreach (var (area, weight) in recordedAreas)
        {
            if (!area.Overlaps(cardWithMargin)) continue;
            // The penalty for being close is the same for all kinds of objects. Otherwise, the card would rather cover a picture than be
            // close to a button.
            sum += MarginWeight * OverlapFraction(area, cardWithMargin);
            // With the square root, covering a quarter of an object is already half as bad as covering all of it.
            sum += weight * MathF.Sqrt(OverlapFraction(area, card));
            if (sum >= maxPenalty) break;
        }
        return sum;
    }

    /// <summary>
    /// Returns the area in which two rectangles overlap, as a fraction of the smaller rectangle. The result is 1 if one of them lies inside
    /// the other.
    /// </summary>
    static float OverlapFraction(Rect first, Rect second)
    {
        var overlap = Vector2.Max(default, Vector2.Min(first.Max, second.Max) - Vector2.Max(first.Min, second.Min));
        var smallerArea = MathF.Min(AreaOf(first.Size), AreaOf(second.Size));
        return AreaOf(overlap) / MathF.Max(1, smallerArea);

        static float AreaOf(Vector2 size) => size.X * size.Y;
    }
}
