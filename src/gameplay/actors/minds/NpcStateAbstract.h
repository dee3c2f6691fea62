#pragma once

class NpcFSMMgr;

/// One state of an `NpcFSMMgr`. It holds no logic: that stands in the person's own class.
class NpcStateAbstract {
public:
    explicit NpcStateAbstract(NpcFSMMgr& machine) : machine_(machine) {}
    virtual ~NpcStateAbstract() = default;

    NpcFSMMgr& CurNpcFSMMgr() const { return machine_; }

    virtual void OnEnter() {}
    virtual void OnUpdate(float /*seconds*/) {}
    virtual void OnLeave() {}

private:
    NpcFSMMgr& machine_;
};
