#include "engine/delegate.h"

#include <algorithm>
#include <iterator>

namespace engine {

bool AnyDelegate::Same(const AnyDelegate& other) const {
  if (invoke_ != other.invoke_ || exact_ != other.exact_ || target_ != other.target_) return false;
  return callable_ == other.callable_ || (callable_ && other.callable_ && callable_->Same(*other.callable_));
}

AnyDelegate AnyDelegate::Into(Object& copy) const {
  AnyDelegate other = *this;
  other.exact_ = SameMember(*base(), copy, exact_);
  other.target_ = &copy;
  return other;
}

void AnyEvent::Add(AnyDelegate handler) {
  if (!handler) return;
  const std::vector<AnyDelegate>& handlers = Changeable();
  if (handlers.size() == handlers.capacity()) DropGone();  // an event that is never raised does not grow either
  Changeable().push_back(std::move(handler));
}

void AnyEvent::Remove(const AnyDelegate& handler) {
  for (std::size_t i = list_ ? list_->handlers.size() : 0; i-- > 0;) {
    if (!list_->handlers[i].Same(handler)) continue;
    auto& handlers = Changeable();
    const AnyDelegate removed = std::move(handlers[i]);  // what it holds may change the list as it goes
    handlers.erase(handlers.begin() + static_cast<std::ptrdiff_t>(i));
    return;
  }
}

void AnyEvent::DropGone() {
  std::vector<AnyDelegate> gone;  // destroyed last: what they hold may change the list as it goes
  std::vector<AnyDelegate>& handlers = Changeable();
  const auto end =
      std::stable_partition(handlers.begin(), handlers.end(), [](const AnyDelegate& h) { return !h.gone(); });
  gone.assign(std::make_move_iterator(end), std::make_move_iterator(handlers.end()));
  handlers.erase(end, handlers.end());
}

void AnyEvent::Release(List* list) {
  if (list && --list->holders == 0) delete list;
}

void AnyEvent::Replace(List* list) {
  List* const old = std::exchange(list_, list);
  if (old) old->current = false;
  Release(old);
}

std::vector<AnyDelegate>& AnyEvent::Changeable() {
  if (!list_) {
    list_ = new List;
  } else if (list_->holders > 1) {
    Replace(new List{list_->handlers});
  }
  return list_->handlers;
}

}  // namespace engine
