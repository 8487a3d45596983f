namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Moves the figures into the house and out of it, and counts how many are inside.</summary>
public sealed class Y_CharacterController : Component
{
    /// <summary>Distance from the house at which a figure is off-screen.</summary>
    const float Away = 13;

    const int MaxInRow = 8;
    const float RowHeight = 1.9f;

    /// <summary>Paths on which figures leave the house, never to the left. Otherwise leaving figures would meet new ones.</summary>
    static readonly (Vector2 Corner, Vector2 End)[] Exits =
    [
        (new(Meadow.UpPathX, 0), new(Away, 0)),
        (new(Meadow.UpPathX, 0), new(Meadow.UpPathX, Away - Meadow.UpPathX)),
        (new(0, -Meadow.UpPathX), new(0, -Away)),
    ];

    /// <summary>Speed of the figures in the first level, increase per level, and highest speed, in units per second.</summary>
    const float moveSpeed = 5, moveSpeedIncrement = 0.5f, maxMoveSpeed = 10;

    /// <summary>Distance between neighbouring figures in a group that arrives, and in a group that leaves.</summary>
    const float characterSpacing = 1.2f, LeavingSpacing = 5;

    /// <summary>Seconds per figure at the door, and seconds between two figures.</summary>
    const float DoorSeconds = 0.25f, TurnSeconds = 0.3f;

    public Template characterPrefab;
    public Color[] characterColors = [];
    public Node house;
    public Vector2 spawnPoint;

    /// <summary>Colours of the figures in the house, in the order in which the figures come out.</summary>
    readonly List<Color> inside = [];

    float speed;

    public int peopleCount => inside.Count;

    /// <summary>Puts the first figures of a level where the house will appear. The child counts them before they go in.</summary>
    public void SpawnInitialCharacters(int count, int level)
    {
        ResetCount();
        speed = MathF.Min(moveSpeed + moveSpeedIncrement * (level - 1), maxMoveSpeed);
        for (var i = 0; i < count; i++) Make(house.Position2D + PositionInGroup(i, count), NewColor());
    }

    /// <summary>Lets the house appear, and then lets the first figures of the level go in one by one.</summary>
    public IEnumerator<Wait> ShowHouse()
    {
        house.Show();
        house.Zoom = 0;
        yield return house.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        var turn = 0;
        foreach (var figure in Node.Children.OrderBy(figure => MathF.Abs(figure.Position.X)).ToList()) GoIn(figure, turn++ * TurnSeconds);
        while (Node.Children.Any()) yield return Wait.NextFrame;
    }

    public IEnumerator<Wait> MoveCharactersIn(int count)
    {
        for (var i = 0; i < count; i++) GoIn(Make(spawnPoint + PositionInGroup(i, count), NewColor()));
        yield return Wait.Seconds(Vector2.Distance(spawnPoint, house.Position2D) / speed);
        house.Pop(1.05f);
    }

    public IEnumerator<Wait> MoveCharactersOut(int count)
    {
        var colors = inside.ToArray();
        Random.Shuffle(colors);
        inside.Clear();
        inside.AddRange(colors[count..]);
        for (var i = 0; i < count; i++)
        {
            if (i > 0) yield return Wait.Seconds(LeavingSpacing / speed);
            house.Pop(1.05f);
            Leave(Make(house.Position2D, colors[i]), Random.Pick(Exits));
        }
        while (Node.Children.Any()) yield return Wait.NextFrame;
    }

    /// <summary>Hides the house. The figures that were inside appear one by one, and each says its number.</summary>
    /// <param name="pace">Seconds between two figures.</param>
    public IEnumerator<Wait> OpenHouse(float pace)
    {
        yield return house.ScaleTo(0, 0.3f);
        for (var i = 0; i < peopleCount; i++)
        {
            var row = i / MaxInRow;
            var inRow = Math.Min(peopleCount - row * MaxInRow, MaxInRow);
            var figure = Make(house.Position2D + PositionInGroup(i % MaxInRow, inRow) - new Vector2(0, row * RowHeight), inside[i]);
            figure.Pop();
            figure.Say($"{i + 1}");
            Sound.Play(Sounds.Combo(i + 1));
            yield return Wait.Seconds(pace);
        }
    }

    public void ResetCount()
    {
        inside.Clear();
        house.Hide();
        foreach (var figure in Node.Children) figure.Destroy();
    }

    Vector2 PositionInGroup(int i, int count) => new((i - (count - 1) / 2f) * characterSpacing, 0);

    /// <summary>Adds a random colour to <see cref="inside"/>, and returns that colour.</summary>
    Color NewColor()
    {
        inside.Add(Random.Pick(characterColors));
        return inside[^1];
    }

    Node Make(Vector2 position, Color color)
    {
        var figure = characterPrefab.Instantiate(Node, new(position, 0));
        figure.GetInChildren<Picture>()!.Tint = color;
        return figure;
    }

    void GoIn(Node figure, float delay = 0) => figure
        .MoveTo(house.Position2D, Vector2.Distance(figure.Position2D, house.Position2D) / speed).Ease(Ease.Linear).Delay(delay)
        .Then(figure.FadeTo(0, DoorSeconds)).Then(figure.Destroy);

    void Leave(Node figure, (Vector2 Corner, Vector2 End) path)
    {
        figure.GetOrAdd<Group>().Alpha = 0;
        figure.FadeTo(1, DoorSeconds)
            .Then(figure.MoveTo(house.Position2D + path.Corner, Meadow.UpPathX / speed).Ease(Ease.Linear))
            .Then(figure.MoveTo(house.Position2D + path.End, (Away - Meadow.UpPathX) / speed).Ease(Ease.Linear))
            .Then(figure.Destroy);
    }
}
