namespace Whale.Jumps.BallPlatformer;

/// <summary>
/// The levels, ordered by the time that a slow player needs. Each level is a row of sections, some of them new and some known from earlier
/// levels. <see cref="Level"/> explains the characters.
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

    /// <summary>
    /// The first gap that a child meets. It is closer to the start than <see cref="Gap"/>, so that the jump button doesn't hide any of it.
    /// </summary>
    const string FirstGap = """
        ###..#######
        """;

    const string Thorns = """
        .....x.....
        ###########
        """;

    /// <summary>A cave with thorns on its ceiling. Only a ball that doesn't jump gets through.</summary>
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

    /// <summary>
    /// The button that opens the door. This section is always the last one, so that a child who jumps over the button sees it next to the
    /// closed door.
    /// </summary>
    const string Button = """
        ....b.....
        ##########
        """;

    /// <summary>
    /// A low passage. The mushroom in front of it shrinks the ball for a while. If the ball grows too early, it can wait there until the
    /// mushroom returns.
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
