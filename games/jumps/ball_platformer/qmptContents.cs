namespace Whale.Jumps.BallPlatformer;

/// <summary>
/// The levels, from easy to hard. Each is a row of sections, in which <see cref="Level"/> says what each character is: something new, and
/// things that the child knows already.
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

    const string Thorns = """
        .....x.....
        ###########
        """;

    /// <summary>Here only who keeps to the ground gets through.</summary>
    const string Cave = """
        ..########..
        ..xxxxxxxx..
        ............
        ............
        ############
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

    const string Button = """
        ...b..##......
        ##############
        """;

    const string Tunnel = """
        .......########....
        .......########....
        ...s...............
        ###################
        """;

    const string Feather = """
        ...........####.....
        ...........####.....
        ...........####.....
        ....j......####.....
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
        ...v..............
        #######......#####
        """;

    const string Bomb = """
        ......i......
        #############
        """;

    public static readonly IReadOnlyList<Level> m_Levels =
    [
        Row(Step, Down),
        Row(Gap, Step, Down),
        Row(Step, Thorns, Cave, Down),
        Row(Thorns, Step, Cave, TwoThorns, Down),
        Row(Cave, Spring, Thorns, Cliff, Cliff),
        Row(Step, Button, Gap, Cave, Down, Thorns),
        Row(Tunnel, Step, Gap, Cave, Down),
        Row(Step, Cave, Feather, Thorns, Gap, Down),
        Row(Gate, Step, TwoThorns, Cave, Down),
        Row(Thorns, Creeper, Gap, Cliff, Cliff),
        Row(Step, Saw, Gap, Saw, Down),
        Row(Lift, Thorns, Step, Saw, Down),
        Row(Dash, Step, Thorns, Down, Dash),
        Row(Bomb, Step, Cave, Gap, Bomb, Down),
        Row(Thorns, Spring, TwoThorns, Cliff, Saw, Cliff),
        Row(Gate, Bomb, Step, Thorns, Bomb, Down, Gap),
        Row(Tunnel, Cave, Step, Button, Thorns, Cave, Down),
        Row(Lift, Saw, Step, Feather, TwoThorns, Down),
        Row(Thorns, Creeper, Saw, Gap, Cliff, Feather, Cliff),
        Row(TwoThorns, Spring, Button, Saw, Cliff, Thorns, Cliff, Dash),
    ];

    static Level Row(params ReadOnlySpan<string> sections) => new(Level.Join([Begin, .. sections, Home]));
}
