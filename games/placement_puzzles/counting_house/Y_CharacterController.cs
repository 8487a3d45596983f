namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Moves the people into the house and out of it, and counts how many are inside.</summary>
public sealed class Y_CharacterController : Component
{
    /// <summary>Distance from the house at which a person is off-screen.</summary>
    public const float OffScreenDistance = 13;

    /// <summary>Seconds between two people who leave the house one after the other.</summary>
    const float LeavingInterval = 0.4f;

    /// <summary>Duration of the fade when a person enters or leaves the house, in seconds.</summary>
    const float DoorSeconds = 0.25f;

    /// <summary>Seconds between two people who enter the house one after the other.</summary>
    const float EnteringInterval = 0.3f;

    /// <summary>Maximum number of people in a row when the people in the house are counted.</summary>
    const int MaxInRow = 8;

    const float RowHeight = 1.9f;

    /// <summary>Distance from the house, which is at X = 0, to the corner of each path that leads out of it.</summary>
    const float CornerDistance = Meadow.UpwardPathX;

    /// <summary>
    /// Paths out of the house, as offsets from the house. None of them leads to the left, because new people come from there. All corners
    /// are equally far from the house, and all ends equally far from their corners, so that people need the same time on each path.
    /// </summary>
    static readonly (Vector2 Corner, Vector2 End)[] Exits =
    [
        (Corner: new(CornerDistance, 0), End: new(OffScreenDistance, 0)),
        (Corner: new(CornerDistance, 0), End: new(CornerDistance, OffScreenDistance - CornerDistance)),
        (Corner: new(0, -CornerDistance), End: new(0, -OffScreenDistance)),
    ];

    /// <summary>Speed of the people in the first level, in units per second.</summary>
    public float moveSpeed = 5;

    /// <summary>Increase of the people's speed with each level, in units per second.</summary>
    public float moveSpeedIncrement = 0.5f;

    public float maxMoveSpeed = 10;

    /// <summary>Distance between neighbouring people in a group.</summary>
    public float characterSpacing = 1.2f;

    public Template characterPrefab;
    public Color[] characterColors = [];

    /// <summary>The people's parent is at the origin, so the world position of the house is also a local position for them.</summary>
    public Node house;

    public Vector2 spawnPoint;

    /// <summary>Colours of the people in the house, in the order in which the people come out.</summary>
    readonly List<Color> colorsInside = [];

    /// <summary>Units per second.</summary>
    float speed;

    /// <summary>Number of people in the house.</summary>
    public int peopleCount => colorsInside.Count;

    /// <summary>Removes all people, and hides the house.</summary>
    public void ResetCount()
    {
        colorsInside.Clear();
        house.Hide();
        foreach (var person in Node.Children) person.Destroy();
    }

    /// <summary>Shows the first people of a level, so that the child can count them before they enter the house.</summary>
    public void SpawnInitialCharacters(int count, int level)
    {
        ResetCount();
        speed = MathF.Min(moveSpeed + moveSpeedIncrement * (level - 1), maxMoveSpeed);
        for (var i = 0; i < count; i++) AddNewPerson(house.Position2D + OffsetInRow(i, count));
    }

    // ---- Entering ----

    /// <summary>Shows the house, and then moves all people on the screen into it, one by one.</summary>
    public IEnumerator<Wait> ShowHouse()
    {
        house.Show();
        house.UniformScale = 0;
        yield return house.ScaleTo(1, 0.4f).Ease(Ease.OutBack);

        var peopleFromMiddle = Node.Children.OrderBy(person => MathF.Abs(person.Position.X)).ToList();
        for (var i = 0; i < peopleFromMiddle.Count; i++) Enter(peopleFromMiddle[i], delay: i * EnteringInterval);
        yield return Wait.For(WaitForPeople());
    }

    /// <summary>Moves a group of new people from the left into the house.</summary>
    public IEnumerator<Wait> MoveCharactersIn(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var person = AddNewPerson(spawnPoint + OffsetInRow(i, count));
            Enter(person);
        }
        var secondsUntilMiddleArrives = Vector2.Distance(spawnPoint, house.Position2D) / speed;
        yield return Wait.Seconds(secondsUntilMiddleArrives);
        house.PunchScale(1.05f);
    }

    void Enter(Node person, float delay = 0)
    {
        var seconds = Vector2.Distance(person.Position2D, house.Position2D) / speed;
        person.MoveToLocal(house.Position2D, seconds).Ease(Ease.Linear).Delay(delay)
            .ThenStart(person.FadeTo(0, DoorSeconds))
            .Then(person.Destroy);
    }

    // ---- Leaving ----

    /// <summary>Moves people out of the house one by one, until all of them are off-screen.</summary>
    public IEnumerator<Wait> MoveCharactersOut(int count)
    {
        // The last of those who come must not meet the first of those who go at the door, because the child couldn't count them.
        yield return Wait.For(WaitForPeople());

        var colors = colorsInside.ToArray();
        Random.Shuffle(colors);
        var leavingColors = colors[..count];
        colorsInside.Clear();
        colorsInside.AddRange(colors[count..]);
        for (var i = 0; i < count; i++)
        {
            if (i > 0) yield return Wait.Seconds(LeavingInterval);
            house.PunchScale(1.05f);
            var person = AddPerson(house.Position2D, leavingColors[i]);
            Leave(person, Random.Pick(Exits));
        }
        yield return Wait.For(WaitForPeople());
    }

    /// <summary>Waits until all people are in the house or off-screen.</summary>
    public IEnumerator<Wait> WaitForPeople()
    {
        while (Node.Children.Any()) yield return Wait.NextFrame;
    }

    void Leave(Node person, (Vector2 Corner, Vector2 End) path)
    {
        var secondsToCorner = CornerDistance / speed;
        var secondsToEnd = (OffScreenDistance - CornerDistance) / speed;
        person.GetOrAdd<FadeGroup>().Alpha = 0; // the opacity from which FadeTo starts
        person.FadeTo(1, DoorSeconds)
            .ThenStart(person.MoveToLocal(house.Position2D + path.Corner, secondsToCorner).Ease(Ease.Linear))
            .ThenStart(person.MoveToLocal(house.Position2D + path.End, secondsToEnd).Ease(Ease.Linear))
            .Then(person.Destroy);
    }

    // ---- Counting ----

    /// <summary>Hides the house. The people who were inside appear one by one, and each says a number.</summary>
    /// <param name="secondsPerPerson">Seconds between two people.</param>
    public IEnumerator<Wait> OpenHouse(float secondsPerPerson)
    {
        yield return house.ScaleTo(0, 0.3f);
        for (var i = 0; i < peopleCount; i++)
        {
            var row = i / MaxInRow;
            var countInRow = Math.Min(peopleCount - row * MaxInRow, MaxInRow);
            var position = house.Position2D + OffsetInRow(i % MaxInRow, countInRow) - new Vector2(0, row * RowHeight);
            var person = AddPerson(position, colorsInside[i]);
            person.PunchScale();
            person.ShowFloatingText($"{i + 1}");
            Sound.Play(Sounds.Combo(i + 1));
            yield return Wait.Seconds(secondsPerPerson);
        }
    }

    // ---- People ----

    /// <summary>Returns the offset from the middle of a row to one of the people in it.</summary>
    Vector2 OffsetInRow(int i, int count) => new((i - (count - 1) / 2f) * characterSpacing, 0);

    /// <summary>Adds a person who is about to enter the house, and counts this person as inside already.</summary>
    Node AddNewPerson(Vector2 position)
    {
        var color = Random.Pick(characterColors);
        colorsInside.Add(color);
        return AddPerson(position, color);
    }

    Node AddPerson(Vector2 position, Color color)
    {
        var person = characterPrefab.Instantiate(Node, new(position, 0));
        // The first picture is the body. The face keeps its own colours.
        person.GetInChildren<Picture>()!.Tint = color;
        return person;
    }
}
