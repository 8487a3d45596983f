namespace Whale.Runners.HillBike;

/// <summary>Drives the wheels of the bike, controlled by the two buttons.</summary>
public sealed class phWheelsController : Component
{
    /// <summary>The motor is updated at most once in this many seconds.</summary>
    const float PHYSICS_UPDATE_INTERVAL = 0.025f;

    /// <summary>Fraction of the motor's power with which it starts, so that even a short tap moves the bike.</summary>
    const float StartPower = 0.3f;

    /// <summary>
    /// The motor reaches full power after the pedal has been held for this many seconds. Short taps aren't enough to climb the hills.
    /// </summary>
    const float FullPowerSeconds = 1;

    /// <summary>The motor of the front wheel runs at this fraction of the back wheel's speed.</summary>
    public float forwardWheelMultiplier = 0.92f;

    // The higher these values, the faster the motor speeds up or slows down.
    public float acceleration = 8;
    public float decelerationRate = 60;

    // The motors of the back wheel and the front wheel.
    public required WheelJoint backWheel, forwardWheel;

    public required Button forwardButton;

    /// <summary>Despite its name, this button only brakes.</summary>
    public required Button backwardButton;

    /// <summary>Maximum speed of the motor, in degrees per second.</summary>
    public required float maxMotorSpeed;

    /// <summary>
    /// Maximum torque of the motor while a pedal is pressed. The stronger the motor, the sooner the bike tips backwards. A weak one doesn't
    /// get over the hills.
    /// </summary>
    public required float maxTorque;

    /// <summary>Torque that stops the wheels while no button is held. The brakes don't use it.</summary>
    public required float brakingForce;

    /// <summary>Seconds since the last update of the motor.</summary>
    float physicsUpdateTimer;

    /// <summary>Seconds for which the child has held the forward pedal.</summary>
    float heldSeconds;

    /// <summary>Speed of the motor in degrees per second. Negative values drive to the right.</summary>
    public float currentMotorSpeed { get; private set; }

    /// <summary>Current speed of the motor as a fraction of its maximum.</summary>
    public float SpeedFraction => MathF.Abs(currentMotorSpeed) / maxMotorSpeed;

    /// <summary>Rotation speed of the back wheel, in degrees per second. Like the motor's speed, it is negative to the right.</summary>
    float BackWheelSpeed => Math.Clamp(backWheel.Node.Get<Body2D>()!.AngularVelocity, -maxMotorSpeed, 0);

    /// <summary>Fraction of the motor's power that is available. It first stays the same, and then rises faster and faster.</summary>
    float Power => MathF.Max(StartPower, MathF.Pow(MathF.Min(heldSeconds / FullPowerSeconds, 1), 4));

    /// <summary>Switches the motors off, so that the bike rolls on by itself.</summary>
    protected override void OnDisable()
    {
        currentMotorSpeed = 0;
        backWheel.IsMotorOn = false;
        forwardWheel.IsMotorOn = false;
    }

    protected override void OnFixedUpdate()
    {
        physicsUpdateTimer += Time.FixedStep;
        var isAccelerating = forwardButton.IsHeld && !backwardButton.IsHeld;
        heldSeconds = isAccelerating ? heldSeconds + Time.FixedStep : 0;
        if (physicsUpdateTimer < PHYSICS_UPDATE_INTERVAL) return;
        physicsUpdateTimer = 0;
        if (backwardButton.IsHeld) Brake();
        else if (forwardButton.IsHeld) Accelerate();
        else RollToStop();
    }

    /// <summary>Speeds the motor up, starting from the speed of the motor or of the back wheel, whichever is higher.</summary>
    void Accelerate()
    {
        // Forward speeds are negative, so the lower number is the higher speed.
        currentMotorSpeed = MathF.Min(currentMotorSpeed, BackWheelSpeed);
        ApproachSpeed(-maxMotorSpeed, acceleration * AccelerationFactor(), Power);
    }

    /// <summary>Returns a higher factor for a slow motor than for a fast one.</summary>
    float AccelerationFactor()
    {
        if (SpeedFraction < 0.3f) return 1.4f;
        if (SpeedFraction > 0.7f) return 0.7f;
        return 1;
    }

    /// <summary>Slows the motor down, starting from the speed of the motor or of the back wheel, whichever is lower.</summary>
    void Brake()
    {
        // Forward speeds are negative, so the higher number is the lower speed.
        currentMotorSpeed = MathF.Max(currentMotorSpeed, BackWheelSpeed);
        ApproachSpeed(0, decelerationRate, power: 1);
    }

    /// <summary>Changes the speed of the motor gradually.</summary>
    /// <param name="rate">The higher this value, the sooner the motor reaches its new speed.</param>
    /// <param name="power">Fraction of the motor's power, from 0 to 1.</param>
    void ApproachSpeed(float goalSpeed, float rate, float power)
    {
        // The rates are tuned for the duration of one physics step, although two steps have passed since the last update.
        var changeFraction = Math.Clamp(rate * Time.FixedStep, 0, 1);
        currentMotorSpeed = float.Lerp(currentMotorSpeed, goalSpeed, changeFraction);
        // A fast motor has less torque.
        var torqueFraction = 1 - 0.15f * SpeedFraction;
        Drive(maxTorque * power * torqueFraction);
    }

    /// <summary>Slows the wheels down more gently than the brakes do.</summary>
    void RollToStop()
    {
        currentMotorSpeed = 0;
        Drive(brakingForce);
    }

    void Drive(float torque)
    {
        backWheel.MotorSpeed = currentMotorSpeed;
        forwardWheel.MotorSpeed = currentMotorSpeed * forwardWheelMultiplier;
        backWheel.MotorTorque = torque;
        forwardWheel.MotorTorque = torque;
        backWheel.IsMotorOn = true;
        forwardWheel.IsMotorOn = true;
    }
}
