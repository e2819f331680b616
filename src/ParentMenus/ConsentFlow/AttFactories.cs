using static Pexil.ParentMenus.ProcessState;

namespace Pexil.ParentMenus;

// The three orders in which parents can be asked. What is refused, or cannot be shown, never counts as a yes.

/// <summary>Asks for the year of birth alone: who is old enough counts as having agreed to data collection.</summary>
public sealed class MVP1Factory(
    IStateStart start, INativeSelectTrueState allowed, IWelcomeParentsState welcome, IDateOfBirthState dateOfBirth, IEndStage end) : IFactory<AttStateMachine>
{
    public AttStateMachine Create() => AttStateMachine.Begin(start, new()
    {
        [new(start, Finish)] = welcome,
        [new(welcome, Allow)] = dateOfBirth,
        [new(welcome, Fail)] = end,
        [new(dateOfBirth, Allow)] = allowed,
        [new(dateOfBirth, DoNotAllow)] = end,
        [new(dateOfBirth, Fail)] = end,
        [new(allowed, Finish)] = end,
    });
}

/// <summary>Asks for the year of birth, and who is old enough whether data may be collected. Too young an age counts as a refusal.</summary>
public sealed class MVP2Factory(
    IStateStart start, IPrivacyPolicyState privacyPolicy, INativeSelectFalseState refused, INativeSelectTrueState allowed,
    IWelcomeParentsState welcome, IDateOfBirthState dateOfBirth, IEndStage end) : IFactory<AttStateMachine>
{
    public AttStateMachine Create() => AttStateMachine.Begin(start, new()
    {
        [new(start, Finish)] = welcome,
        [new(welcome, Allow)] = dateOfBirth,
        [new(welcome, Fail)] = end,
        [new(dateOfBirth, Allow)] = privacyPolicy,
        [new(dateOfBirth, DoNotAllow)] = refused,
        [new(dateOfBirth, Fail)] = end,
        [new(privacyPolicy, Allow)] = allowed,
        [new(privacyPolicy, DoNotAllow)] = refused,
        [new(privacyPolicy, Fail)] = end,
        [new(allowed, Finish)] = end,
        [new(refused, Finish)] = end,
    });
}

/// <summary>As <see cref="MVP2Factory"/>, but too young an age leaves the choice open.</summary>
public sealed class MVP3Factory(
    IStateStart start, IPrivacyPolicyState privacyPolicy, INativeSelectTrueState allowed,
    IWelcomeParentsState welcome, IDateOfBirthState dateOfBirth, IEndStage end) : IFactory<AttStateMachine>
{
    public AttStateMachine Create() => AttStateMachine.Begin(start, new()
    {
        [new(start, Finish)] = welcome,
        [new(welcome, Allow)] = dateOfBirth,
        [new(welcome, Fail)] = end,
        [new(dateOfBirth, Allow)] = privacyPolicy,
        [new(dateOfBirth, DoNotAllow)] = end,
        [new(dateOfBirth, Fail)] = end,
        [new(privacyPolicy, Allow)] = allowed,
        [new(privacyPolicy, DoNotAllow)] = end,
        [new(privacyPolicy, Fail)] = end,
        [new(allowed, Finish)] = end,
    });
}
