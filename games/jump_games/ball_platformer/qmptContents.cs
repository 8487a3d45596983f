namespace Whale.Jumps.BallPlatformer;

/// <summary>
/// The levels, ordered by how long a slow player needs. Each is a row of sections, some new and some that the child knows.
/// <see cref="Level"/> lists the characters.
/// </summary>
public static class qmptContents
{
    const string Begin = """
        ..o.....
        ########
        """;

    const string Home = """
        .....D..
        ########
        """;

    const string Step = """
        .....####
        #########
        """;

    const string Down = """
        ####.....
        #########
        """;

    const string Cliff = """
        ####......
        ####......
        ##########
        """;

    const string Gap = """
        #####..#####
        """;

    /// <summary>Closer to the start than <see cref="Gap"/>, so that the child sees all of it, next to the jump button.</summary>
    const string FirstGap = """
        ###..#######
        """;

    const string Thorns = """
        .....x.....
        ###########
        """;

    /// <summary>Only a ball that stays on the ground gets through.</summary>
    const string Cave = """
        ..############..
        ..xxxxxxxxxxxx..
        ................
        ................
        ################
        """;

    const string TwoThorns = """
        .....xx.....
        ############
        """;

    const string Spring = """
        .........#####
        .........#####
        .........#####
        ........^#####
        ##############
        """;

    /// <summary>Always the last section, so that a child who jumped over the button sees it next to the closed door.</summary>
    const string Button = """
        ....b.....
        ##########
        """;

    /// <summary>
    /// The mushroom that shrinks the ball lies in front of the low passage. A ball that is too large waits there until the mushroom
    /// returns.
    /// </summary>
    const string Tunnel = """
        .......########....
        .......########....
        ......s............
        ###################
        """;

    const string Feather = """
        ...........####.....
        ...........####.....
        ...........####.....
        ..........j####.....
        ####################
        """;

    const string Gate = """
        ..........|.....
        ..........|.....
        ....g.....|.....
        ################
        """;

    const string Creeper = """
        .......H......
        .......H######
        .......H######
        .......H######
        .......H######
        ##############
        """;

    const string Saw = """
        .....X.....
        ...........
        ...........
        ###########
        """;

    const string Lift = """
        #######===......######
        #######.........######
        """;

    const string Dash = """
        ...v.............
        #######.....#####
        """;

    const string Bomb = """
        ......i......
        #############
        """;

    public static readonly IReadOnlyList<Level> m_Levels =
    [
        Row(Step, Down),
        Row(FirstGap, Step, Down),
        Row(Step, Thorns, Cave, Down),
        Row(Tunnel, Step, Gap, Cave, Down),
        Row(Gate, Cave, Step, TwoThorns, Cave, Down),
        Row(Step, Gap, Cave, Down, Thorns, Button),
        Row(Cave, Spring, Thorns, Cliff, Cliff),
        Row(Tunnel, Cave, Step, Thorns, Cave, Down, Button),
        Row(Step, Saw, Gap, Saw, Down),
        Row(Thorns, Creeper, Cave, Cliff, Gap, Cliff),
        Row(Thorns, Creeper, Saw, Cave, Cliff, Feather, Cliff),
        Row(Cave, Thorns, Step, Down, Dash),
        Row(Thorns, Step, Cave, TwoThorns, Down),
        Row(Lift, Step, Saw, Feather, TwoThorns, Down),
        Row(Thorns, Spring, TwoThorns, Cliff, Saw, Cliff),
        Row(Lift, Thorns, Step, Saw, Down),
        Row(Step, Cave, Feather, Thorns, Gap, Down),
        Row(Gate, Bomb, Step, Thorns, Bomb, Down, Gap),
        Row(TwoThorns, Spring, Saw, Cliff, Cliff, Dash, Button),
        Row(Bomb, Step, Cave, Gap, Bomb, Down),
    ];

    static Level Row(params ReadOnlySpan<string> sections) => new(Level.Join([Begin, .. sections, Home]));
}
