namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Leads the figures to the house and away from it, and knows how many are inside.</summary>
public sealed class Y_CharacterController : Component
{
    /// <summary>So far away a figure that leaves is out of sight.</summary>
    const float Away = 15;

    const int MostInRow = 8;
    const float RowHeight = 1.9f;

    /// <summary>Where they turn, and where they go from there. Nobody leaves the way they came.</summary>
    static readonly (Vector2 Corner, Vector2 End)[] WaysOut =
    [
        (new(Meadow.WayUp, 0), new(Away, 0)),
        (new(Meadow.WayUp, 0), new(Meadow.WayUp, Away - Meadow.WayUp)),
        (new(0, -Meadow.WayUp), new(0, -Away)),
    ];

    /// <summary>In units a second: at first, more with each level, and at most.</summary>
    const float moveSpeed = 5, moveSpeedIncrement = 0.5f, maxMoveSpeed = 10;

    /// <summary>From one figure of a group to the next.</summary>
    const float characterSpacing = 1.2f;

    public Template characterPrefab;
    public Color[] characterColors = [];
    public Node house;
    public Vector2 spawnPoint;

    /// <summary>The colours of those who are in the house: the same come out again.</summary>
    readonly List<Color> inside = [];

    float speed;

    public int peopleCount => inside.Count;

    /// <summary>Lets the first figures of a level stand where the house will be.</summary>
    public void SpawnInitialCharacters(int count, int level)
    {
        ResetCount();
        speed = MathF.Min(moveSpeed + moveSpeedIncrement * (level - 1), maxMoveSpeed);
        for (var i = 0; i < count; i++) Make(house.Position2D + PlaceInGroup(i, count), NewColor());
    }

    /// <summary>The house comes over those who stand there, and they move together behind it.</summary>
    public Tween ShowHouse()
    {
        foreach (var figure in Node.Children) Walk(figure, house.Position2D, 0.4f);
        house.Show();
        house.Zoom = 0;
        return house.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    public IEnumerator<Wait> MoveCharactersIn(int count)
    {
        var seconds = Vector2.Distance(spawnPoint, house.Position2D) / speed;
        for (var i = 0; i < count; i++)
        {
            var place = PlaceInGroup(i, count);
            Walk(Make(spawnPoint + place, NewColor()), house.Position2D + place, seconds);
        }
        yield return Wait.Seconds(seconds);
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
            if (i > 0) yield return Wait.Seconds(0.4f);
            house.Pop(1.05f);
            Leave(Make(house.Position2D, colors[i]), Random.Pick(WaysOut));
        }
        yield return Wait.Seconds(Away / speed);
    }

    /// <summary>The house goes away, and those who were inside count themselves.</summary>
    public IEnumerator<Wait> OpenHouse()
    {
        yield return house.ScaleTo(0, 0.3f);
        for (var i = 0; i < peopleCount; i++)
        {
            var row = i / MostInRow;
            var inRow = Math.Min(peopleCount - row * MostInRow, MostInRow);
            var figure = Make(house.Position2D + PlaceInGroup(i % MostInRow, inRow) - new Vector2(0, row * RowHeight), inside[i]);
            figure.Pop();
            figure.Say($"{i + 1}");
            Sound.Play(Sounds.Combo(i + 1));
            yield return Wait.Seconds(0.25f);
        }
    }

    public void ResetCount()
    {
        inside.Clear();
        house.Hide();
        foreach (var figure in Node.Children) figure.Destroy();
    }

    Vector2 PlaceInGroup(int i, int count) => new((i - (count - 1) / 2f) * characterSpacing, 0);

    /// <summary>Of somebody who will be inside.</summary>
    Color NewColor()
    {
        inside.Add(Random.Pick(characterColors));
        return inside[^1];
    }

    Node Make(Vector2 place, Color color)
    {
        var figure = characterPrefab.Make(Node, new(place, 0));
        figure.GetBelow<Picture>()!.Tint = color;
        return figure;
    }

    void Leave(Node figure, (Vector2 Corner, Vector2 End) way) => figure
        .MoveTo(house.Position2D + way.Corner, Meadow.WayUp / speed).Ease(Ease.Linear)
        .Then(figure.MoveTo(house.Position2D + way.End, (Away - Meadow.WayUp) / speed).Ease(Ease.Linear))
        .Then(figure.Destroy);

    void Walk(Node figure, Vector2 goal, float seconds) =>
        figure.MoveTo(goal, seconds).Ease(Ease.Linear).Then(figure.Destroy);
}
