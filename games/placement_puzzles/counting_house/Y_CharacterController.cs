namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Moves the people into the house and out of it, and counts how many are inside.</summary>
public sealed class Y_CharacterController : Component
{
    /// <summary>Distance from the house at which a person is off-screen.</summary>
    const float Away = 13;

    const int MaxInRow = 8;
    const float RowHeight = 1.9f;

    /// <summary>Paths out of the house. None of them leads to the left, because new people come from there.</summary>
    static readonly (Vector2 Corner, Vector2 End)[] Exits =
    [
        (new(Meadow.UpPathX, 0), new(Away, 0)),
        (new(Meadow.UpPathX, 0), new(Meadow.UpPathX, Away - Meadow.UpPathX)),
        (new(0, -Meadow.UpPathX), new(0, -Away)),
    ];

    /// <summary>Speed of the people in the first level, increase per level, and highest speed, in units per second.</summary>
    const float moveSpeed = 5, moveSpeedIncrement = 0.5f, maxMoveSpeed = 10;

    /// <summary>Distance between neighbouring people in a group that arrives, and in a group that leaves.</summary>
    const float characterSpacing = 1.2f, LeavingSpacing = 5;

    /// <summary>Duration of the fade when a person enters or leaves the house, in seconds.</summary>
    const float DoorSeconds = 0.25f;

    /// <summary>Seconds between two people who enter the house one after the other.</summary>
    const float TurnSeconds = 0.3f;

    public Template characterPrefab;
    public Color[] characterColors = [];
    public Node house;
    public Vector2 spawnPoint;

    /// <summary>Colours of the people in the house, in the order in which the people come out.</summary>
    readonly List<Color> inside = [];

    float speed;

    public int peopleCount => inside.Count;

    /// <summary>Shows the first people of a level, so that the child can count them before they enter the house.</summary>
    public void SpawnInitialCharacters(int count, int level)
    {
        ResetCount();
        speed = MathF.Min(moveSpeed + moveSpeedIncrement * (level - 1), maxMoveSpeed);
        for (var i = 0; i < count; i++) Make(house.Position2D + PositionInGroup(i, count), NewColor());
    }

    /// <summary>Shows the house, and then moves all people on the screen into it, one by one.</summary>
    public IEnumerator<Wait> ShowHouse()
    {
        house.Show();
        house.UniformScale = 0;
        yield return house.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        var turn = 0;
        foreach (var person in Node.Children.OrderBy(person => MathF.Abs(person.Position.X)).ToList()) GoIn(person, turn++ * TurnSeconds);
        while (Node.Children.Any()) yield return Wait.NextFrame;
    }

    public IEnumerator<Wait> MoveCharactersIn(int count)
    {
        for (var i = 0; i < count; i++) GoIn(Make(spawnPoint + PositionInGroup(i, count), NewColor()));
        yield return Wait.Seconds(Vector2.Distance(spawnPoint, house.Position2D) / speed);
        house.PunchScale(1.05f);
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
            house.PunchScale(1.05f);
            Leave(Make(house.Position2D, colors[i]), Random.Pick(Exits));
        }
        while (Node.Children.Any()) yield return Wait.NextFrame;
    }

    /// <summary>Hides the house. The people who were inside appear one by one, and each says a number.</summary>
    /// <param name="pace">Seconds between two people.</param>
    public IEnumerator<Wait> OpenHouse(float pace)
    {
        yield return house.ScaleTo(0, 0.3f);
        for (var i = 0; i < peopleCount; i++)
        {
            var row = i / MaxInRow;
            var inRow = Math.Min(peopleCount - row * MaxInRow, MaxInRow);
            var person = Make(house.Position2D + PositionInGroup(i % MaxInRow, inRow) - new Vector2(0, row * RowHeight), inside[i]);
            person.PunchScale();
            person.ShowFloatingText($"{i + 1}");
            Sound.Play(Sounds.Combo(i + 1));
            yield return Wait.Seconds(pace);
        }
    }

    public void ResetCount()
    {
        inside.Clear();
        house.Hide();
        foreach (var person in Node.Children) person.Destroy();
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
        var person = characterPrefab.Instantiate(Node, new(position, 0));
        person.GetInChildren<Picture>()!.Tint = color;
        return person;
    }

    void GoIn(Node person, float delay = 0) => person
        .MoveToLocal(house.Position2D, Vector2.Distance(person.Position2D, house.Position2D) / speed).Ease(Ease.Linear).Delay(delay)
        .Then(person.FadeTo(0, DoorSeconds)).Then(person.Destroy);

    void Leave(Node person, (Vector2 Corner, Vector2 End) path)
    {
        person.GetOrAdd<Group>().Alpha = 0;
        person.FadeTo(1, DoorSeconds)
            .Then(person.MoveToLocal(house.Position2D + path.Corner, Meadow.UpPathX / speed).Ease(Ease.Linear))
            .Then(person.MoveToLocal(house.Position2D + path.End, (Away - Meadow.UpPathX) / speed).Ease(Ease.Linear))
            .Then(person.Destroy);
    }
}
